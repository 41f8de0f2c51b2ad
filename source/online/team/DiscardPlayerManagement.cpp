/*
 * Lets the player sell cards in one of two modes: whole cards when the team is over its limit, or
 * the extra copies of cards held more than once. The two public openers first check that there is
 * something to sell, and Open stores the mode that OnShow, Fill and Discard follow. A tap on a
 * card goes through Toggle, which changes the choice and then updates the rows, the reward and the
 * button. Selling and going back both end at the screen named in m_Back.
 */
#include "online/team/DiscardPlayerManagement.h"

#include "core/events/Toasts.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/LongList.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/RankedEleven.h"
#include "ui/SceneParts.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/bars/StoreEntry.h"

#include <fmt/format.h>

REFLECT(DiscardPlayerManagement)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HeaderText);
    FIELD(m_TitleText);
    FIELD(m_RewardText);
    FIELD(m_List);
    FIELD(m_DiscardButton);
    METHOD(Discard);
}

namespace
{
constexpr std::size_t CardsInALine = 8;

int GetExcess()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    // Both sizes become signed before the subtraction, so a team below the limit gives a negative
    // number instead of a huge one. Without a model there is no excess.
    return model ? static_cast<int>(model->i_players.size()) - static_cast<int>(RankedDataUpdater::MostCards) : 0;
}

RankedCards FindDuplicates()
{
    RankedCards cards = RankedDataUpdater::Instance().GetInventory();
    // Cards with a count of 1 are removed. The entry is read without a check, so the inventory and
    // the model must match.
    std::erase_if(cards, [](const RankedPlayerDatum* card) {
        return RankedDataUpdater::Instance().GetModel()->Find(card->ID)->count < 2;
    });
    return cards;
}
}

bool DiscardPlayerManagement::OpenIfFull(IUIStateMachine& menu)
{
    return GetExcess() > 0 && Open(menu, "MultiplayerMainMenuView", false);
}

bool DiscardPlayerManagement::OpenForDuplicates(IUIStateMachine& menu, std::string back)
{
    return !FindDuplicates().empty() && Open(menu, std::move(back), true);
}

// False also if the menu doesn't switch to this screen.
bool DiscardPlayerManagement::Open(IUIStateMachine& menu, std::string back, bool areCopies)
{
    return menu.SwitchState<DiscardPlayerManagement>([&](DiscardPlayerManagement& view) {
        view.m_AreCopies = areCopies;
        view.m_Back      = std::move(back);
    }) != nullptr;
}

void DiscardPlayerManagement::OnShow()
{
    m_Chosen.clear();
    m_Playing.clear();
    for (std::size_t kind = 0; kind < RankedTeamTypes; ++kind)
        if (const auto team = static_cast<RankedTeamType>(kind);
            team == RankedTeamType::RankedDefaultTeam || GetHasSelectedSquad(team))
            std::ranges::copy(GetSelectedSquad(team), std::back_inserter(m_Playing));
    // Three cards too many mean that at least three must be chosen. The minimum of 1 keeps the
    // button off while nothing is chosen, even if the excess has gone by now.
    m_Least = m_AreCopies ? 1 : std::max(GetExcess(), 1);
    m_Cards = m_AreCopies ? FindDuplicates() : RankedDataUpdater::Instance().GetInventory();
    // The cards with the lowest rating come first.
    std::ranges::stable_sort(m_Cards, {}, &RankedPlayerDatum::CardRating);
    SetWords(m_HeaderText, m_AreCopies ? "Duplicate Players Found" : "Too many players");
    SetWords(m_TitleText, m_AreCopies ? "You keep one card of each"
                                      : fmt::format("A team has {} players at most", RankedDataUpdater::MostCards));
    // Rounds up, so that a partly filled line gets a row: 17 cards make (17 + 7) / 8 = 3 rows, 16
    // cards make 2.
    m_List.Get()->Show(static_cast<int>((m_Cards.size() + CardsInALine - 1) / CardsInALine),
                       [this](GameObject& row, int index) { FillRow(row, index); });
    Fill();
}

void DiscardPlayerManagement::FillRow(GameObject& row, int index)
{
    for (std::size_t i = 0; i < CardsInALine; ++i)
    {
        GameObject&       view  = *row.GetChild(i);
        // Row 2 and column 3 give card 2 * 8 + 3 = 19, counted from 0. Past the last card the view
        // is hidden, which also clears what an earlier filling has left there.
        const std::size_t place = static_cast<std::size_t>(index) * CardsInALine + i;
        view.SetActive(place < m_Cards.size());
        if (place >= m_Cards.size())
            continue;
        const RankedPlayerDatum* card  = m_Cards[place];
        RankedCard&              shown = *view.Get<RankedCard>();
        view.SetName(fmt::format("Card{}", place + 1));
        shown.Show(*card, { .contracts  = RankedDataUpdater::Instance().GetModel()->Find(card->ID)->contracts,
                            .isInEleven = std::ranges::count(m_Playing, card) > 0,
                            .isChosen   = std::ranges::count(m_Chosen, card) > 0 });
        // A row can be filled again, as after each choice. Without this the handlers would pile
        // up, and one tap would choose a card and take it back.
        shown.GetButton().onClick.RemoveAll(this);
        shown.GetButton().onClick.Add(*this, [this, card, &button = shown.GetButton()] {
            PointerWatch::Get().OnMeaningChanged(button);  // the next tap takes the choice back
            Toggle(card);
        });
    }
}

void DiscardPlayerManagement::Toggle(const RankedPlayerDatum* card)
{
    // Nothing erased means that the card wasn't chosen yet. Taking a choice back needs no check,
    // because it leaves the team larger.
    if (std::erase(m_Chosen, card) == 0)
    {
        // Compares before the card is added: with 12 cards and one chosen, 11 are left and a
        // second is refused. Copies need no such limit, because one of each card stays.
        if (!m_AreCopies && m_Cards.size() - m_Chosen.size() <= PlayersInTeam)
            return Toasts::Raise("Your team needs eleven players");
        m_Chosen.push_back(card);
    }
    m_List.Get()->Refresh();
    Fill();
}

void DiscardPlayerManagement::Fill()
{
    int mc = 0, mp = 0;
    for (const RankedPlayerDatum* card : m_Chosen)
    {
        const auto [cardMC, cardMP] = RankedDataUpdater::GetDiscardReward(card->CardType);
        // Of a card held three times, two are paid for as copies, but all three when the whole
        // card goes.
        const int count             = RankedDataUpdater::Instance().GetModel()->Find(card->ID)->count - (m_AreCopies ? 1 : 0);
        mc += count * cardMC;
        mp += count * cardMP;
    }
    SetWords(m_RewardText, fmt::format("You get {} MC and {} MP.", mc, mp));
    // Compares the number of different cards chosen, not the number of their copies.
    const bool isEnough = std::ssize(m_Chosen) >= m_Least;
    m_DiscardButton.Get()->SetUIButtonType(fmt::format("DISCARD {}/{}", m_Chosen.size(), m_Least),
                                           isEnough ? ButtonType::GREEN : ButtonType::GRAY);
    m_DiscardButton.Get()->GetButton()->SetIsInteractable(isEnough);
}

void DiscardPlayerManagement::Discard()
{
    std::vector<int> uids;
    for (const RankedPlayerDatum* card : m_Chosen)
        uids.push_back(card->ID);
    // Must follow the same mode as the sum in Fill, or the player would be shown another reward
    // than the sale is meant to bring.
    if (m_AreCopies)
        RankedDataUpdater::Instance().DiscardCopies(uids);
    else
        RankedDataUpdater::Instance().DiscardPlayers(uids);
    OnClickBack();
}

void DiscardPlayerManagement::OnClickBack()
{
    OpenScreen(*this, m_Back);
}
