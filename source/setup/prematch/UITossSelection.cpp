/*
 * Plays the toss as a chain of phases beside a cutscene. The scene's signals open the questions
 * and hold it; an answer sets m_TossResult and m_CoinFace and lets it go on. Once the scene is
 * over, or if there is none, Spin and OnSceneEnded make the same steps without it. Online,
 * TakeCall and TakeChoice bring in the other players' answers. m_Phase changes in SetPhase, which
 * also redraws the screen from the result, so the result has to be set first.
 */
#include "setup/prematch/UITossSelection.h"

#include "core/defines/GameEntryPrefs.h"
#include "engine/Random.h"
#include "engine/WhileAlive.h"
#include "engine/animation/Director.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/cutscenes/CutSceneEvents.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "presentation/cutscenes/TimeLineManager.h"
#include "setup/prematch/Toss.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(UITossSelection)
{
    Base<OpeningScreen>();
    FIELD(m_TossCallScreen);
    FIELD(m_TossWinSelectionScreen);
    FIELD(m_BarResult);
    FIELD(m_ResultText);
    FIELD(m_NextButton);
    METHOD(OnCall);
    METHOD(OnChoose);
    METHOD(OnNext);
}

namespace
{
// Also given to resumeCutScene when no face is to be passed.
constexpr int NoCoinFace = -1;

// At a cut: the interview is filmed with the user's captain.
void ExchangeCaptains()
{
    const TimeLineManager* manager = GameObject::FindFirst<TimeLineManager>();
    if (!manager)
        return;
    Director&         director = manager->GetDirector();
    // Kept before the first Bind, or both names would end up with the opponent's captain.
    GameObject* const captain  = director.GetBound("captainUser");
    director.Bind("captainUser", director.GetBound("captainOpponent"));
    director.Bind("captainOpponent", captain);
}
}

bool UITossSelection::GetIsDue() const
{
    // Some matches, like a new player's first one, have no set-up screens and already say who bats.
    const GameManager& game = *GameManager::Instance();
    return game.GetMatchEntry().isMatchActive && !game.GetMatchEntry().isTossScreenShown;
}

void UITossSelection::OnInitialize()
{
    OpeningScreen::OnInitialize();
    CutSceneEvents::Get().onSignal.Add(this, &UITossSelection::OnSceneSignal);
}

void UITossSelection::OnShow()
{
    OpeningScreen::OnShow();
    m_CoinFace   = NoCoinFace;
    m_TossResult = Defines::TossResult::kNone;
    if (!m_OnlineSeat)
        m_TossResult = DrawToss(Random::Play());  // the call doesn't change it
    SetPhase(Phase::Walking);
    // Set before the scene starts, because OnSceneEnded does nothing without it. With no
    // controller the call below then leads from Walking straight to Calling.
    m_IsScenePlaying = true;
    if (CutScenesController* scenes = CutScenesController::Instance())
        scenes->ShowCutScene(CutSceneID::kToss, WhileAlive(*this, [this] { OnSceneEnded(); }));
    else
        OnSceneEnded();
}

void UITossSelection::OnSceneSignal(CutSceneID scene, std::string_view signal)
{
    // Signals of other scenes can arrive here too, and OnNext clears the flag when the player
    // leaves.
    if (scene != CutSceneID::kToss || !m_IsScenePlaying)
        return;
    if (signal == "ShowTossCall" && m_CoinFace != NoCoinFace)
        return ResumeScene(m_CoinFace);  // the other player's choice has arrived first
    if (signal == "ShowTossCall")
        SetPhase(Phase::Calling);
    else if (signal == "ShowBatCall")
        ShowTossResult();
    else if (signal == "InterviewWinner" && !GetIsWon())
        ExchangeCaptains();

    // Against the computer a lost toss leaves nothing to answer, so the scene waits for OnNext
    // instead. Online it runs on.
    const bool awaitsNext = signal == "OpponentWonTheToss" && !GetHasUserWonToss(m_TossResult) && !m_OnlineSeat;
    if (m_Phase == Phase::Calling || m_Phase == Phase::Choosing || awaitsNext)
        HoldScene();
}

void UITossSelection::OnSceneEnded()
{
    // Lets the end count once. In Calling and Choosing nothing follows: the question stays open,
    // and the answer finds the flag cleared and goes on without the scene.
    if (!std::exchange(m_IsScenePlaying, false))
        return;
    if (m_Phase == Phase::Walking && m_CoinFace == NoCoinFace)
        SetPhase(Phase::Calling);
    else if (m_Phase == Phase::Walking || m_Phase == Phase::Spinning)
        ShowTossResult();
    else if (m_Phase == Phase::Decided)
        Finish();
}

void UITossSelection::HoldScene() const
{
    // OnSceneSignal has checked m_IsScenePlaying, which OnShow leaves cleared if there is no
    // controller.
    CutScenesController::Instance()->pauseCutScene();
}

void UITossSelection::ResumeScene(int coinFace) const
{
    if (m_IsScenePlaying)
        CutScenesController::Instance()->resumeCutScene(false, coinFace);
}

void UITossSelection::SetPhase(Phase phase)
{
    // First, because GetIsAsked and Describe read it.
    m_Phase = phase;
    SetShown(m_TossCallScreen, phase == Phase::Calling && GetIsAsked());
    SetShown(m_TossWinSelectionScreen, phase == Phase::Choosing && GetIsAsked());
    SetShown(m_NextButton, phase == Phase::Decided);  // also after the player's own choice: the rest of the scene can be left
    const bool isTold = phase != Phase::Walking && phase != Phase::Spinning;
    SetShown(m_BarResult, isTold);
    SetWords(m_ResultText, isTold ? Describe() : "");
}

// Describes Calling, Choosing or Decided; SetPhase doesn't ask for the others. The seat is read
// without a check where GetIsAsked is false during Calling, which can't happen offline.
std::string UITossSelection::Describe() const
{
    const bool isTeam      = m_OnlineSeat && m_OnlineSeat->hasPartner;
    const bool facesPerson = m_OnlineSeat && !m_OnlineSeat->facesComputer;
    if (m_Phase == Phase::Calling && !GetIsAsked())
        return m_OnlineSeat->partnerCalls ? "WAITING FOR OTHER PLAYER..." : "WAITING FOR OPPONENT...";
    if (m_Phase == Phase::Calling)
        return "Your call: heads or tails?";
    if (m_TossResult == Defines::TossResult::kOpponentWonTheTossAndAwaitingChoice)
        return "OPPONENT HAS WON THE TOSS, WAITING FOR OPPONENT'S DECISION...";

    const bool isWon = GetIsWon();
    // BAT or BOWL is the winner's choice: if the user lost and doesn't bat first, false == false
    // gives BAT.
    if (GetIsTossDecided(m_TossResult))
        return fmt::format("{} THE TOSS AND DECIDED TO {} FIRST...",
                           isWon                   ? isTeam && !m_OnlineSeat->chooses ? "YOUR TEAM HAS WON" : "YOU WON"
                           : !m_OnlineSeat         ? "OPPONENT HAS WON"
                           : isTeam && facesPerson ? "THE OPPONENT TEAM HAS WON"
                                                   : "OPPONENT WON",
                           GetDoesUserBatFirst(m_TossResult) == isWon ? "BAT" : "BOWL");
    if (!GetIsAsked())
        return "YOUR TEAM HAS WON THE TOSS, WAITING FOR THE DECISION...";
    return isTeam && facesPerson ? "YOUR TEAM HAS WON THE TOSS, WHAT WOULD YOU LIKE TO DO?"
                                 : "YOU WON THE TOSS, WHAT WOULD YOU LIKE TO DO?";
}

bool UITossSelection::GetIsWon() const
{
    return GetHasUserWonToss(m_TossResult);
}

bool UITossSelection::GetIsAsked() const
{
    if (m_Phase == Phase::Calling)
        return !m_OnlineSeat || m_OnlineSeat->calls;
    return m_Phase == Phase::Choosing && GetIsWon() && (!m_OnlineSeat || m_OnlineSeat->chooses);
}

void UITossSelection::OnCall(int face)
{
    m_IsHeadsCalled = face == 0;
    if (m_OnlineSeat)
    {
        // Each device draws for itself here; the match only uses random values that both share.
        m_TossResult = m_OnlineSeat->facesComputer ? DrawToss(Random::Other()) : DrawTossBetweenPlayers(Random::Other());
        onCalled.Call(m_TossResult, face);
    }
    // The coin is made to fit the result: with heads (0) called and the toss lost, it lands on 1 -
    // 0 = 1, tails.
    Spin(GetHasUserWonToss(m_TossResult) ? face : 1 - face);
}

// The first call counts. Needs PlayOnline before it, as the seat is read unchecked.
void UITossSelection::TakeCall(Defines::TossResult toss, int coinFace)
{
    if (m_CoinFace != NoCoinFace)
        return;
    // The caller is on this side if partnerCalls, so equal values mean the caller won. If the
    // opponent calls, this side loses and the coin shows 0, then false == false: heads was called.
    // Had this side won, it would have been tails.
    const bool isCallWon = GetHasUserWonToss(toss) == m_OnlineSeat->partnerCalls;
    m_TossResult         = toss;
    m_IsHeadsCalled      = (coinFace == 0) == isCallWon;
    if (m_Phase == Phase::Calling)
        return Spin(coinFace);
    m_CoinFace = coinFace;  // the scene hasn't started on this device yet
}

// Closes the question before the scene goes on; its ShowBatCall signal later brings the result.
void UITossSelection::Spin(int coinFace)
{
    m_CoinFace = coinFace;
    SetPhase(Phase::Spinning);
    if (!m_IsScenePlaying)
        return ShowTossResult();
    ResumeScene(coinFace);
}

void UITossSelection::ShowTossResult()
{
    // Silent while the opponent chooses: the choice may come at once and would cut the line short.
    if (m_TossResult != Defines::TossResult::kOpponentWonTheTossAndAwaitingChoice)
        CommentaryManager::Instance().PlayTossResult(m_IsHeadsCalled, m_CoinFace == 0, GetIsWon());
    // The computer's win comes with its choice and is saved now; an undecided result waits in
    // Choosing for OnChoose or TakeChoice.
    SetPhase(GetIsTossDecided(m_TossResult) ? Phase::Decided : Phase::Choosing);
    if (m_Phase == Phase::Decided)
        SaveToss();
}

void UITossSelection::OnChoose(int bats)
{
    using enum Defines::TossResult;
    // Set before the listeners and SaveToss use it.
    m_TossResult = bats ? kUserWonTheTossAndDecidedToBat : kUserWonTheTossAndDecidedToBowl;
    onChosen.Call(m_TossResult);
    SetPhase(Phase::Decided);
    SaveToss();
    CommentaryManager::Instance().PlayCommentaryWithFIleName(bats ? "comm_captainwinsdecidestobatfirst"
                                                                  : "comm_captainwinsdecidestobowlfirst");
    ResumeScene(NoCoinFace);
}

// The next screen shows who has won and what he chose, so this one continues at once.
void UITossSelection::TakeChoice(Defines::TossResult toss)
{
    m_TossResult = toss;
    SetPhase(Phase::Decided);
    SaveToss();
    OnNext();
}

// Saved at once, so that closing the game doesn't give a second toss.
void UITossSelection::SaveToss() const
{
    GameManager& game = *GameManager::Instance();
    game.SetToss(m_TossResult);
    // Online the toss goes into the match entry but isn't saved here.
    if (!m_OnlineSeat)
        game.SaveGameEntryPrefs();
    const auto report =
        game.IsSinglePlayer() ? &AnalyticsEvent::QuickTestMatchTossAnalytics : &AnalyticsEvent::MultiplayerMatchToss;
    // Online, a player who didn't call reports neither face nor outcome, just bat or bowl.
    const bool hasCalled = !m_OnlineSeat || m_OnlineSeat->calls;
    (AnalyticsEvent::Instance().*report)(!hasCalled        ? ""
                                         : m_IsHeadsCalled ? "HEADS"
                                                           : "TAILS",
                                         !hasCalled                              ? ""
                                         : game.GetMatchEntry().isUserWonTheToss ? "won"
                                                                                 : "lost",
                                         game.GetMatchEntry().isUserBatting ? "Bat" : "Bowl");
}

void UITossSelection::OnNext()
{
    // Cleared before resuming, so that OnSceneEnded and OnSceneSignal ignore what the scene still
    // sends.
    if (std::exchange(m_IsScenePlaying, false))
        CutScenesController::Instance()->resumeCutScene(true, NoCoinFace);
    Finish();
}
