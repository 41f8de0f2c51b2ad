/*
 * Shows a list of cards page by page, then offers the team's duplicates for discard on the same
 * screen. Open fills the view, and OnShow starts ShowCards, which turns the pages by itself and
 * finally shows the controls. From then on Step leafs through the pages and OnNext moves on: first
 * to the duplicates, if there are any, then out through Leave. m_AreDuplicates tells the two
 * phases apart, and an active m_NextButton means that input is accepted.
 */
#include "online/shops/GeneratedCardsView.h"

#include "core/events/Toasts.h"
#include "core/sound/SoundManager.h"
#include "core/util/Terms.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "online/ranked/RankedCard.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/TurnCard.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/notices/CommonUIHandler.h"

#include <fmt/format.h>

REFLECT(GeneratedCardsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PackName);
    FIELD(m_Cards);
    FIELD(m_Backs);
    FIELD(m_SampleDot);
    FIELD(m_PreviousPage);
    FIELD(m_NextPage);
    FIELD(m_NextButton);
    FIELD(m_NextLabel);
    FIELD(m_Reward);
    METHOD(Step);
    METHOD(OnNext);
}

namespace
{
// Adds up the reward of each listed card by its type, and leaves out the MP part when the sum is
// zero.
std::string DescribeDiscard(const RankedCards& cards)
{
    int mc = 0, mp = 0;
    for (const RankedPlayerDatum* card : cards)
    {
        const auto [cardMC, cardMP] = RankedDataUpdater::GetDiscardReward(card->CardType);
        mc += cardMC;
        mp += cardMP;
    }
    return mp == 0 ? fmt::format("Duplicates give you {} MC", mc) : fmt::format("Duplicates give you {} MC and {} MP", mc, mp);
}

void TellIfOwned(const RankedPlayerDatum& card)
{
    const RankedUserModel* team  = RankedDataUpdater::Instance().GetModel();
    const RankedPlayerID*  owned = team ? team->Find(card.ID) : nullptr;
    // A count of 1 raises nothing, so this relies on the new card being in the team's model before
    // it is turned.
    if (owned && owned->count > 1)
        Toasts::Raise(WithName("YOU ALREADY HAVE {} IN YOUR SQUAD", card.Name));
}
}

void GeneratedCardsView::Open(IUIStateMachine& menu, RankedCards cards, std::string title, std::function<void()> onClose)
{
    menu.SwitchState<GeneratedCardsView>([&](GeneratedCardsView& view) {
        view.m_Shown         = std::move(cards);
        view.m_Title         = std::move(title);
        view.m_OnClose       = std::move(onClose);
        // The view may have been left by the back button with this still true, and OnShow would
        // then offer the new cards for discard.
        view.m_AreDuplicates = false;
    });
}

std::size_t GeneratedCardsView::CountPages() const
{
    // Rounds up: with 5 places, 7 cards give (7 + 5 - 1) / 5 = 2 pages, and no cards give 0.
    return (m_Shown.size() + m_Cards.size() - 1) / m_Cards.size();
}

void GeneratedCardsView::OnShow()
{
    Orvel::HardwareBackButtonController::AddListener(*this);  // the screen has no back button, which would do so
    SetWords(m_PackName, m_Title);
    SetWords(m_Reward, m_AreDuplicates ? DescribeDiscard(m_Shown) : "");
    SetWords(m_NextLabel, m_AreDuplicates ? "Discard" : "Next");
    // OnNext calls OnShow again while the view is open, so routines of the earlier phase must not
    // go on changing the cards.
    StopAllRoutines();
    if (m_AreDuplicates)
    {
        ShowPage(0, true);
        ShowControls(true);
    }
    else
        StartRoutine(ShowCards());
}

void GeneratedCardsView::OnHide()
{
    StopAllRoutines();
    CommonUIHandler::Instance().HideEarlierMessage();  // such as that the player already has one of the cards
}

Routine GeneratedCardsView::ShowCards()
{
    // A page takes 1.5 + 3 seconds, so 7 cards on two pages keep the controls hidden for about 9.1
    // seconds.
    constexpr float SecondsFaceDown = 1.5f, SecondsToTurn = 0.8f, SecondsFaceUp = 3, SecondsAtEnd = 0.1f;

    ShowControls(false);
    for (std::size_t page = 0; page < CountPages(); ++page)
    {
        ShowPage(page, false);
        co_await RealSeconds(SecondsFaceDown);
        bool hasRare = false;
        // The second condition ends a page that is not full: of 7 cards, page 1 only turns places
        // 5 and 6.
        for (std::size_t i = 0; i < m_Cards.size() && page * m_Cards.size() + i < m_Shown.size(); ++i)
        {
            const std::size_t place = page * m_Cards.size() + i;
            hasRare |= m_Shown[place]->CardType != RankedCardType::Bronze;
            // The turns run beside this routine, which doesn't wait for them. SecondsFaceUp
            // therefore counts from their start and must stay longer than SecondsToTurn, or
            // ShowPage would reset cards in mid-turn. The indices are captured by value because
            // the loop has moved on when the callback runs.
            StartRoutine(TurnCard(m_Cards[i].Get()->GetGameObject(), SecondsToTurn, [this, i, place] {
                ShowFace(i, place);
                TellIfOwned(*m_Shown[place]);
            }));
        }
        SoundManager::Instance().PlayEventSound(hasRare ? SoundEventID::SFX_Star : SoundEventID::SFX_MC);
        co_await RealSeconds(SecondsFaceUp);
    }
    co_await RealSeconds(SecondsAtEnd);
    ShowControls(true);
}

void GeneratedCardsView::ShowPage(std::size_t page, bool isFaceUp)
{
    m_Page = page;
    for (std::size_t i = 0; i < m_Cards.size(); ++i)
    {
        const std::size_t place = page * m_Cards.size() + i;
        GameObject&       card  = m_Cards[i].Get()->GetGameObject();
        card.SetActive(place < m_Shown.size());
        if (place >= m_Shown.size())
            continue;
        // Undoes whatever scale an interrupted turn has left.
        card.GetTransform().SetLocalScale(Vector3(1));
        m_Cards[i].Get()->ShowEmpty();
        SetShown(m_Backs[i], true);
        if (isFaceUp)
            ShowFace(i, place);
    }
    ShowDots();
}

void GeneratedCardsView::ShowDots()
{
    // Dots are only added, never removed. A shorter list hides the surplus, and a single page
    // shows none.
    while (m_Dots.size() < CountPages())
        m_Dots.emplace_back(m_SampleDot.Get()->Clone(m_SampleDot.Get()->GetParent()).Get<Image>());
    for (std::size_t i = 0; i < m_Dots.size(); ++i)
    {
        m_Dots[i].Get()->GetGameObject().SetActive(CountPages() > 1 && i < CountPages());
        m_Dots[i].Get()->SetColor(i == m_Page ? Color(1) : Color(0, 0, 0, 1));
    }
}

void GeneratedCardsView::ShowFace(std::size_t card, std::size_t place)
{
    m_Cards[card].Get()->Show(*m_Shown[place], {});
    SetShown(m_Backs[card], false);
}

// Reads m_Page, so call it after ShowPage.
void GeneratedCardsView::ShowControls(bool areShown)
{
    SetShown(m_NextButton, areShown);
    SetShown(m_PreviousPage, areShown && m_Page > 0);
    SetShown(m_NextPage, areShown && m_Page + 1 < CountPages());
}

// Also called by swipes, which come at any time.
void GeneratedCardsView::Step(int pages)
{
    // Signed, so that a step back from page 0 gives -1 and is refused instead of wrapping round.
    // std::cmp_greater_equal then compares it with the unsigned count by value.
    const int page = static_cast<int>(m_Page) + pages;
    if (!m_NextButton.Get()->GetIsActive() || page < 0 || std::cmp_greater_equal(page, CountPages()))
        return;
    ShowPage(static_cast<std::size_t>(page), true);
    ShowControls(true);
}

// Sells nothing: the duplicates are offered again after the next new cards.
void GeneratedCardsView::OnClickBack()
{
    // Ignores the back button while the pages still turn automatically.
    if (!m_NextButton.Get()->GetIsActive())
        return;
    if (m_AreDuplicates)
        Leave();
    else
        OnNext();
}

void GeneratedCardsView::OnNext()
{
    // Clears the flag and tests its old value: true means that the duplicates were on the screen
    // and this press confirms their discard.
    if (std::exchange(m_AreDuplicates, false))
    {
        std::vector<int> copies;
        for (const RankedPlayerDatum* card : m_Shown)
            copies.push_back(card->ID);
        RankedDataUpdater::Instance().DiscardCopies(copies);
    }
    else if (RankedCards copies = GetDuplicates(); !copies.empty())
    {
        m_Shown         = std::move(copies);
        m_Title         = "Duplicates";
        m_AreDuplicates = true;
        PointerWatch::Get().OnMeaningChanged(*m_NextButton.Get()->Get<Button>());  // now it sells them
        // The view is already open, so it is filled again in place. The fields above must be set
        // first, since OnShow takes its texts and the phase from them.
        return OnShow();
    }
    Leave();
}

void GeneratedCardsView::Leave()
{
    // Empties the member before the call, because onClose may open this same view again and set a
    // new callback, which clearing afterwards would erase.
    if (const std::function<void()> onClose = std::exchange(m_OnClose, {}))
        onClose();
    else
        GetStateMachine()->OnClickBack();
}
