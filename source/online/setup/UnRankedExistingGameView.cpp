/*
 * Lets the player go back into a saved online match or give it up. Both buttons first return to
 * the match's room, because giving up also raises an event there; m_IsGivingUp keeps the choice
 * until OnMLEvent gets the answer. EnterMatch then forfeits, or goes on through EnterSavedMatch,
 * which leads to the set-up screens or straight into play. Going back, hiding and disabling the
 * screen each stop a return that is still under way.
 */
#include "online/setup/UnRankedExistingGameView.h"

#include "core/events/Toasts.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/match/OnlineMatchStart.h"
#include "online/results/MatchConcluder.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/session/OnlineScreens.h"
#include "online/setup/OnlineSetup.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(UnRankedExistingGameView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PlayBtn);
    FIELD(m_CancelBtn);
    FIELD(m_Status);
    METHOD(OnPlay);
    METHOD(OnCancel);
}

namespace
{
constexpr const char* NoMatch = "FAILED TO JOIN PREVIOUS MATCH AS IT'S NOT AVAILABLE ANYMORE.";

void GiveUpMatch()
{
    // The forfeit is raised first, while this game still takes part in the match.
    MLManager::Instance().GetEvents().RaiseEvent(MLEventCodes::kForfeitGame, {});
    MLManager::Instance().ConcludeGame();
}
}

bool EnterSavedMatch()
{
    const std::optional<MLUserData> match = LoadSession();
    // A record from the set-up holds a table of teams for each side, one from a running match a
    // single team. That is why there are two ways to read it.
    if (match && match->isInSetUp && OnlineSetup::Resume(*match))
        return true;
    // Without a saved session all three stay empty, so a missing record ends in the same way as a
    // damaged one.
    const std::optional<SharedTeam>  own      = match ? ReadTeam(MLUserData::Read(match->userDataModel)) : std::nullopt;
    const std::optional<SharedTeam>  opponent = match ? ReadTeam(MLUserData::Read(match->opponentDataModel)) : std::nullopt;
    const std::optional<OnlineTerms> terms    = match ? ReadTerms(MLUserData::Read(match->matchSettings)) : std::nullopt;
    if (!own || !opponent || !terms)
    {
        GiveUpMatch();
        return false;
    }
    PrepareOnlineMatch(match->matchType, *own, *opponent, *terms, match->isMaster, true);
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    return true;
}

void UnRankedExistingGameView::OnShow()
{
    MLManager::Instance().onMLEvent.Add(this, &UnRankedExistingGameView::OnMLEvent);
    SetWords(m_Status, "");
    SetShown(m_PlayBtn, true);
    SetShown(m_CancelBtn, true);
    // It may have ended while the game was closed. The hub then tells the result.
    SettleLeftMatches(WhileAlive(*this, [this] {
        // The answer may come after the player has left the screen or pressed a button. A hidden
        // play button shows that a return has begun, which must not be cut short by the hub.
        if (GetIsActiveAndEnabled() && m_PlayBtn.Get()->GetIsActive())
            OnlineScreens::OpenHub(*GetStateMachine());
    }));
}

void UnRankedExistingGameView::OnHide()
{
    MLManager::Instance().onMLEvent.RemoveAll(this);
    StopReturning();  // before the next screen opens a line of its own
}

// At once: the room may answer while the next scene loads.
void UnRankedExistingGameView::OnClickBack()
{
    StopReturning();
    AnimatableState::OnClickBack();
}

// Another scene follows.
void UnRankedExistingGameView::OnDisable()
{
    StopReturning();
}

// The player turns back on the way. Otherwise he would enter the room unnoticed, and lose his seat with the next attempt.
void UnRankedExistingGameView::StopReturning()
{
    // Several ways of leaving can follow each other, as when going back also hides the screen.
    // Clearing the flag here makes the second call do nothing.
    if (std::exchange(m_IsReturning, false) && MLManager::IsIntanceCreated())
        MLManager::Instance().StopReturning();
}

void UnRankedExistingGameView::OnPlay()
{
    m_IsGivingUp = false;
    Return("REJOINING MATCH...");
}

void UnRankedExistingGameView::OnCancel()
{
    m_IsGivingUp = true;
    Return("CANCELING...");
}

void UnRankedExistingGameView::Return(std::string_view status)
{
    const std::optional<MLUserData> match = LoadSession();
    if (!match)
        return LeaveFor(NoMatch);
    SetWords(m_Status, status);
    SetShown(m_PlayBtn, false);
    SetShown(m_CancelBtn, false);
    // Set before the call, so that an answer raised within it can clear the flag again.
    m_IsReturning = true;
    MLManager::Instance().ReturnToMatch(*match);
}

void UnRankedExistingGameView::OnMLEvent(const MLEventData& news)
{
    const auto failure = news.Parameters.find(MLManagerEvents::kReJoinRoomOpFailed);
    if (news.Parameters.contains(MLManagerEvents::kPlayerJoinedTheRoom))
        return EnterMatch();
    // An empty value means that the match is gone, so its record is deleted. A failure with a
    // value goes on to the message below and keeps the record for another attempt.
    if (failure != news.Parameters.end() && failure->second.empty())
    {
        m_IsReturning = false;
        DeleteSession();
        return LeaveFor(m_IsGivingUp ? "THE MATCH IS OVER" : NoMatch);
    }
    if (failure == news.Parameters.end() && !news.Parameters.contains(MLManagerEvents::kMasterServerAuthFailed) &&
        !news.Parameters.contains(MLManagerEvents::kConnectionMaxAttemptsFailure))
        return;
    // Lets the player choose again.
    SetWords(m_Status,
             m_IsGivingUp ? "UNABLE TO CANCEL AT THE MOMENT,TRY AGAIN..." : "THE SERVER CAN'T BE REACHED. TRY AGAIN...");
    // m_IsReturning stays set, so leaving the screen now still stops the attempt.
    SetShown(m_PlayBtn, true);
    SetShown(m_CancelBtn, true);
}

void UnRankedExistingGameView::EnterMatch()
{
    // The room has been reached. Without this, hiding the screen on the way to the hub would try
    // to stop a finished return.
    m_IsReturning = false;
    if (m_IsGivingUp)
    {
        GiveUpMatch();
        LeaveFor("THE MATCH WAS CANCELLED");
    }
    else if (!EnterSavedMatch())
        LeaveFor("FAILED TO LOAD PLAYERS");
}

void UnRankedExistingGameView::LeaveFor(std::string_view message)
{
    Toasts::Raise(message);
    OnlineScreens::OpenHub(*GetStateMachine());
}
