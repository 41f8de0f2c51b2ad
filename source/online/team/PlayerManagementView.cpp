#include "online/team/PlayerManagementView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "online/ranked/RankedEleven.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "online/team/RankedCard.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using Defines::PlayerCategory;
using Orvel::UI::PopupBuilder;

REFLECT(PlayerManagementView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_ElevenCards);
    FIELD(m_SampleCard);
    FIELD(m_Grid);
    FIELD(m_Roles);
    FIELD(m_Actions);
    FIELD(m_ChosenName);
    FIELD(m_ChosenText);
    FIELD(m_AddText);
    FIELD(m_CaptainButton);
    FIELD(m_RenewButton);
    METHOD(AddOrRemove);
    METHOD(OnClickAppointCaptainBtn);
    METHOD(OnRenewContracts);
    METHOD(OnAutoSelectPlayers);
    METHOD(OnDiscard);
    METHOD(ShowRules);
}

namespace
{
constexpr std::size_t PlayersInTeam = 11;

constexpr const char* Rules =
    "A team has at least three batsmen, three bowlers, an all-rounder and a wicket-keeper, and a captain.\n"
    "Every match takes a contract from those who play, and gives one back to those who rest. Who has none "
    "left can't play until he gets a new one.\n"
    "New players come from packs.";

void Tell(const std::string& words)
{
    GameManager::Instance()->showToastOnUiThread(words, false);
}

const PlayersContractDataBasedOnRarity* FindTerms(RankedCardType type)
{
    const auto& terms = GameDataReader::Instance().GetGlobalData().playersContractsDataBasedOnRarities;
    const auto  found = std::ranges::find(terms, type, &PlayersContractDataBasedOnRarity::rankedCardType);
    return found == terms.end() ? nullptr : &*found;
}
}

void PlayerManagementView::OnInitialize()
{
    for (std::size_t i = 0; i < m_Roles.size(); ++i)
        m_Roles[i].Get()->onChanged.Add(*this, [this, i](bool isOn) {
            if (!isOn)
                return;
            m_Filter = static_cast<Filter>(i);
            Fill();
        });
}

void PlayerManagementView::OnShow()
{
    m_Eleven = GetSelectedSquad(m_Type);
    m_Chosen = nullptr;
    Fill();
}

bool PlayerManagementView::GetIsInEleven(const RankedPlayerDatum* card) const
{
    return std::ranges::count(m_Eleven, card) > 0;
}

void PlayerManagementView::ShowCard(RankedCard& view, const RankedPlayerDatum& card, bool marksEleven)
{
    const RankedUserModel& model = *RankedDataUpdater::Instance().GetModel();
    view.Show(card, { .contracts  = model.Find(card.ID)->contracts,
                      .isCaptain  = model.captains[static_cast<std::size_t>(m_Type)] == card.ID,
                      .isInEleven = marksEleven && GetIsInEleven(&card),
                      .isChosen   = m_Chosen == &card });
}

void PlayerManagementView::Fill()
{
    if (!RankedDataUpdater::Instance().GetModel())
        return;
    for (std::size_t i = 0; i < m_ElevenCards.size(); ++i)
    {
        RankedCard& view = *m_ElevenCards[i].Get();
        view.GetButton().onClick.RemoveAll(this);
        if (i >= m_Eleven.size())
        {
            view.ShowEmpty();
            continue;
        }
        ShowCard(view, *m_Eleven[i], false);
        view.GetButton().onClick.Add(*this, [this, card = m_Eleven[i]] { OnCard(card); });
    }

    RankedCards cards = RankedDataUpdater::Instance().GetInventory();
    std::erase_if(cards, [this](const RankedPlayerDatum* card) {
        constexpr std::array Roles{ PlayerCategory::kNone, PlayerCategory::kBatsman, PlayerCategory::kBowler,
                                    PlayerCategory::kAllRounder, PlayerCategory::kWK };
        return m_Filter != Filter::All && card->PlayerCategory != Roles[static_cast<std::size_t>(m_Filter)];
    });
    std::ranges::stable_sort(cards, std::greater(), &RankedPlayerDatum::CardRating);
    while (m_Cards.size() < cards.size())
        m_Cards.emplace_back(m_SampleCard.Get()->GetGameObject().Clone(m_Grid.Get()).Get<RankedCard>());
    for (std::size_t i = 0; i < m_Cards.size(); ++i)
    {
        RankedCard& view = *m_Cards[i].Get();
        view.GetGameObject().SetActive(i < cards.size());
        view.GetButton().onClick.RemoveAll(this);
        if (i >= cards.size())
            continue;
        view.GetGameObject().SetName(fmt::format("Card{}", i + 1));
        ShowCard(view, *cards[i], true);
        view.GetButton().onClick.Add(*this, [this, card = cards[i]] { OnCard(card); });
    }
    ShowActions();
}

void PlayerManagementView::ShowActions()
{
    SetShown(m_Actions, m_Chosen != nullptr);
    if (!m_Chosen)
        return;
    const RankedPlayerID& owned = *RankedDataUpdater::Instance().GetModel()->Find(m_Chosen->ID);
    m_ChosenName.Get()->SetPlainText(m_Chosen->Name);
    SetWords(m_ChosenText, fmt::format("Batting {} Bowling {}", m_Chosen->GetBattingScore(), m_Chosen->GetBowlingScore()));
    SetWords(m_AddText, GetIsInEleven(m_Chosen) ? "Take out" : "Add");
    m_CaptainButton.Get()->SetIsInteractable(GetIsInEleven(m_Chosen));

    const PlayersContractDataBasedOnRarity* terms  = FindTerms(owned.cardType);
    const bool                              isFull = owned.contracts >= owned.GetMaxContracts();
    m_RenewButton.Get()->ResetUI();
    if (terms && !isFull)
        m_RenewButton.Get()->SetUIButtonType("Contracts", &terms->itemAttribute);
    else
        m_RenewButton.Get()->SetUIButtonType("Contracts", ButtonType::GRAY);
    m_RenewButton.Get()->GetButton()->SetIsInteractable(terms && !isFull);
}

void PlayerManagementView::OnCard(const RankedPlayerDatum* card)
{
    const auto place = std::ranges::find(m_Eleven, m_Chosen);
    if (m_Chosen && place != m_Eleven.end() && !GetIsInEleven(card))
    {
        Tell(fmt::format("{} added to the squad", card->Name));
        *place   = card;
        m_Chosen = nullptr;
    }
    else
        m_Chosen = m_Chosen == card ? nullptr : card;
    Fill();
}

void PlayerManagementView::AddOrRemove()
{
    if (GetIsInEleven(m_Chosen))
    {
        Tell(fmt::format("{} removed from squad", m_Chosen->Name));
        std::erase(m_Eleven, m_Chosen);
    }
    else if (m_Eleven.size() >= PlayersInTeam)
        return Tell("Squad full");
    else
    {
        Tell(fmt::format("{} added to the squad", m_Chosen->Name));
        m_Eleven.push_back(m_Chosen);
    }
    m_Chosen = nullptr;
    Fill();
}

void PlayerManagementView::OnClickAppointCaptainBtn()
{
    RankedDataUpdater::Instance().Change(
        [this](RankedUserModel& model) { model.captains[static_cast<std::size_t>(m_Type)] = m_Chosen->ID; });
    Fill();
}

void PlayerManagementView::OnRenewContracts()
{
    const RankedPlayerID                    owned = *RankedDataUpdater::Instance().GetModel()->Find(m_Chosen->ID);
    const PlayersContractDataBasedOnRarity* terms = FindTerms(owned.cardType);
    if (!terms || !PurchaseManager::Instance().TryPurchase(terms->itemAttribute))
        return PurchaseManager::ShowShortage(Wallet::Gems);
    UpdateContractsOfPlayer(m_Chosen->ID, owned.GetMaxContracts());
    Fill();
}

void PlayerManagementView::OnAutoSelectPlayers()
{
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    m_Eleven                = GetBestEleven(team.GetInventory(), team.GetOrCreateCaptain(m_Type));
    m_Chosen                = nullptr;
    Fill();
}

void PlayerManagementView::OnDiscard()
{
    const auto [mc, mp] = RankedDataUpdater::GetDiscardReward(m_Chosen->CardType);
    PopupBuilder::Reset()
        .SetTitle("DISCARD PLAYER")
        .SetDescription(fmt::format("{}\nYou get {} MC and {} MP.", m_Chosen->Name, mc, mp))
        .SetButton("YES",
                   [this, card = m_Chosen] {
                       std::erase(m_Eleven, card);
                       m_Chosen = nullptr;
                       RankedDataUpdater::Instance().DiscardPlayers({ card->ID });
                       Fill();
                   })
        .SetButton("NO")
        .Show();
}

void PlayerManagementView::ShowRules()
{
    PopupBuilder::Reset().SetTitle("TEAM RULES").SetDescription(Rules).SetButton("OK").Show();
}

void PlayerManagementView::OnClickBack()
{
    if (const RankedUserModel* model = RankedDataUpdater::Instance().GetModel())
    {
        SaveSelectedSquad(m_Type, m_Eleven);
        const int captain = model->captains[static_cast<std::size_t>(m_Type)];
        if (const std::string missing = CheckForRankedSquadCompositionRule(m_Eleven, captain); !missing.empty())
            Tell(missing);
    }
    GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
}
