/*
 * Offers a match without a tour and, for the first few times, puts a page of advice before the
 * search. Choose either searches at once or hands the search to ReadBeforeMatchMake as a callback,
 * which a tap runs. The advice keeps its button locked until the hint appears, and each showing
 * starts without a callback, so UpdateView has to follow Show.
 */
#include "online/tours/OverSelectionView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/CachedData.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/session/OnlineScreens.h"
#include "online/tours/EntryFees.h"
#include "online/tours/ToursData.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/widgets/CurrencyIcons.h"

#include <fmt/format.h>

using Defines::MatchType;

REFLECT(OverSelectionView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Fee);
    FIELD(m_MP);
    METHOD(Choose);
}
REFLECT(ReadBeforeMatchMake)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_TapToContinueBtn);
    FIELD(m_TapToContinue);
    METHOD(OnTap);
    METHOD(ShowHint);
}

void OverSelectionView::Open(IUIStateMachine& menu)
{
    if (CheckEntryFee(MatchType::MULTIPLAYER, "YOU DONT HAVE SUFFICIENT MP TO PLAY UNRANKED"))
        menu.SwitchState<OverSelectionView>();
}

void OverSelectionView::OnShow()
{
    // An unranked match belongs to no tour, so one that is still active is dropped here.
    ToursData::Instance().EndTour();
    SetWords(m_Fee, fmt::format("COST {} MP", GetEntryFee(MatchType::MULTIPLAYER)));
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    SetWords(m_MP, FormatAmount(team ? team->mp : 0));
}

void OverSelectionView::Choose(int overs)
{
    AnalyticsEvent::Instance().OnMultiplayerOverSelection(overs);
    // The callback holds a handle instead of a bare pointer, because the view may be gone by the
    // time of the tap. Then no search starts.
    if (ReadBeforeMatchMake::TakeIsDue())
        ResuableUIContainer::Show<ReadBeforeMatchMake>()->UpdateView([view = Handle<OverSelectionView>(this), overs] {
            if (view)
                view.Get()->Search(overs);
        });
    else
        Search(overs);
}

void OverSelectionView::Search(int overs)
{
    OnlineScreens::OpenMatchUp(*GetStateMachine(), { .type = MatchType::MULTIPLAYER, .overs = overs });
}

bool ReadBeforeMatchMake::TakeIsDue()
{
    constexpr const char* Counter  = "ReadBeforeMatchCounters";
    constexpr int         LastTime = 3;

    const int shown = CachedData::Get<int>(Counter);
    // The counter holds the showings so far. The values 0 to 3 each allow one more, and at 4 it
    // stops.
    if (shown > LastTime)
        return false;
    CachedData::Set(Counter, shown + 1);
    return true;
}

void ReadBeforeMatchMake::OnShow()
{
    m_CloseView = {};
    m_TapToContinueBtn.Get()->SetIsInteractable(false);
    SetShown(m_TapToContinue, false);
}

void ReadBeforeMatchMake::OnRevealAnimationFinish()
{
    constexpr float SecondsToRead = 2;
    // The wait begins when the reveal animation has ended, so the animation doesn't shorten the
    // time to read.
    CallLater(&ReadBeforeMatchMake::ShowHint, SecondsToRead);
}

void ReadBeforeMatchMake::ShowHint()
{
    m_TapToContinueBtn.Get()->SetIsInteractable(true);
    SetShown(m_TapToContinue, true);
}

void ReadBeforeMatchMake::OnTap()
{
    m_TapToContinueBtn.Get()->SetIsInteractable(false);
    // The member is emptied before the call, so a callback runs once at most, even if another tap
    // arrives.
    if (const std::function<void()> closeView = std::exchange(m_CloseView, {}))
        closeView();
    Close();
}
