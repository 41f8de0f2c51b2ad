#include "presentation/screens/PlayPanels.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/Dismissals.h"
#include "match/batting/SwingVerdict.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/cutscenes/CutSceneEvents.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(RBWController)
{
    FIELD(LeftSidePanel);
    FIELD(LeftSideStrikerImage);
    FIELD(LeftSideNonStrikerImage);
    FIELD(striker);
    FIELD(nonStriker);
    FIELD(m_RunsText);
    FIELD(m_RunsCaption);
    FIELD(runningWidth);
}

REFLECT(SixDistanceCounter)
{
    FIELD(m_SixDistanceBar);
    FIELD(m_SixDistance);
}

REFLECT(UI_UmpireSIgnal)
{
    FIELD(m_ImageBase);
    FIELD(m_ImageSignal);
    FIELD(m_SignalName);
    FIELD(m_Words);
    FIELD(m_WayOut);
    FIELD(m_Reason);
}

REFLECT(PrecisionMeter)
{
    FIELD(m_Switch);
    FIELD(ModeToSwitch);
    METHOD(TogglePrecisionMeter);
}

namespace
{
constexpr float CountedMetresPerSecond = 10;
constexpr float SecondsOfSignalName    = 2.5f;
constexpr float FastFlight             = 0.85f;  // time scale, without the meter

struct SignalLook
{
    UmpireSignal signal;
    const char*  name;
    const char*  icon;
};
constexpr SignalLook SignalLooks[]{
    { UmpireSignal::kNotOut, "NOT OUT", "check" },
    { UmpireSignal::kRevokeLastSignalToNotOut, "NOT OUT", "check" },
    { UmpireSignal::kOut, "OUT", "stumps" },
    { UmpireSignal::kRevokeLastSignalToOut, "OUT", "stumps" },
    { UmpireSignal::kBoundary4, "FOUR", "stroke" },
    { UmpireSignal::kBoundary6, "SIX", "loft" },
    { UmpireSignal::kFreehit, "FREE HIT!", "flame" },
    { UmpireSignal::kNoBall, "NO BALL", "warn" },
    { UmpireSignal::kNoBall_v2, "NO BALL", "warn" },
    { UmpireSignal::kWideBall, "WIDE", "warn" },
    { UmpireSignal::kBye, "BYES", "runner" },
    { UmpireSignal::kLegbye, "LEG BYES", "runner" },
    { UmpireSignal::kWarningBounceBall, "BOUNCER WARNING", "warn" },
    { UmpireSignal::kCommencementOfLastOver, "LAST OVER", "clock" },
    { UmpireSignal::kDeadBall, "DEAD BALL", "cross" },
    { UmpireSignal::kDeadBall_ML, "DEAD BALL", "cross" },
    { UmpireSignal::kThirdUmpire, "THIRD UMPIRE", "video" },
    { UmpireSignal::KStrategicTimeOut, "STRATEGIC TIME-OUT", "clock" },
};

float GetCarryMetres(Vector3 place)
{
    return std::hypot(place.x, place.z);
}

// Null unless the signal means that the batsman is out.
const DismissalRule* FindWayOut(UmpireSignal signal)
{
    if (signal != UmpireSignal::kOut && signal != UmpireSignal::kRevokeLastSignalToOut)
        return nullptr;
    const BallOutcome&   ball = GamePlayController::Instance()->GetBallOutcome();
    const DismissalRule* rule = FindDismissal(ball.outEvent);
    return rule ? rule : FindDismissal(ball.appeal.kind);  // the umpire signals before the outcome is final
}

std::string_view FindReasonOut(GamePlayController& play)
{
    const BallOutcome&       ball    = play.GetBallOutcome();
    const DismissalRule*     rule    = FindDismissal(ball.appeal.GetIsRaised() ? ball.appeal.kind : ball.outEvent);
    const BatsmanController* batsmen = play.GetBatsmanController();
    const Ball*              flown   = play.GetBallController();
    // After a match was closed and resumed, nobody remembers the shot.
    if (!rule || !batsmen || !flown || !flown->GetIsBallReleased() || !play.GetIsUserBatting())
        return {};
    return GetReasonOut(*batsmen, *flown, *rule);
}

bool GetIsReplayShown()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && play->GetIsReplay();
}
}

void RBWController::OnCreate()
{
    MatchEvents::Get().onRunningView.Add(this, &RBWController::ShowRBWView);
    MatchEvents::Get().onBookChanged.Add(*this, [this](const MatchInfo&) { ShowRBWView(false); });
}

void RBWController::ShowRBWView(bool status)
{
    SetShown(LeftSidePanel, status && !GetIsReplayShown());
    OnFrame();
}

void RBWController::OnFrame()
{
    const GamePlayController* play    = GamePlayController::Instance();
    const BatsmanController*  batsmen = play ? play->GetBatsmanController() : nullptr;
    if (!batsmen || !LeftSidePanel || !LeftSidePanel.Get()->GetIsActive())
        return;
    PlaceRunner(LeftSideStrikerImage, striker, batsmen->GetStrikerNormalizePosition(), 1);
    PlaceRunner(LeftSideNonStrikerImage, nonStriker, batsmen->GetNonStrikerNormalizePosition(), -1);
    const int runs = batsmen->GetRunsTakenWhileRunning();
    SetWords(m_RunsText, std::to_string(runs));
    if (Text* caption = m_RunsCaption.Get())
        caption->SetTerm(runs == 1 ? "KEY_ONE_RUN" : "Runs");
}

void RBWController::PlaceRunner(const Handle<Image>& bar, const Handle<UiRect>& marker, float part, float direction) const
{
    if (!bar || !marker)
        return;
    bar.Get()->SetFillAmount(part);
    marker.Get()->SetPosition({ (part - 0.5f) * runningWidth * direction, marker.Get()->GetPosition().y });
}

void SixDistanceCounter::OnCreate()
{
    MatchEvents::Get().onBallPlayed.Add(*this, [this](const BallPlayed&) { OnBallPlayed(); });
    MatchEvents::Get().onActorsPlaced.Add(*this, [this] { UpdateSixDistanceIncrementally(0); });
    CutSceneEvents::Get().onBegan.Add(*this, [this](const CutSceneStart&) { UpdateSixDistanceIncrementally(0); });
}

void SixDistanceCounter::OnBallPlayed()
{
    const GameManager* game = GameManager::Instance();
    if (!GetIsReplayShown() || (game && game->GetMatchTerms().isHighlightMatch))
        return;
    const BallPath& path = GamePlayController::Instance()->GetBallController()->GetPath();
    if (const SimulatedBallData* bounce = path.GetFirstBounce(); bounce && path.GetBoundaryRuns() == 6)
        UpdateSixDistanceIncrementally(static_cast<int>(GetCarryMetres(Vector3(bounce->pos))));
}

void SixDistanceCounter::UpdateSixDistanceIncrementally(int metres)
{
    m_Metres  = metres;
    m_Counted = 0;
    SetWords(m_SixDistance, "0");
    SetShown(m_SixDistanceBar, metres > 0);
}

void SixDistanceCounter::OnFrame()
{
    if (m_Metres == 0)
        return;
    const Ball* ball = GamePlayController::Instance()->GetBallController();
    if (ball && !GetIsReplayShown())
        return UpdateSixDistanceIncrementally(0);

    // Never less than the ball's real distance, or the replay would end before the count does.
    m_Counted += CountedMetresPerSecond * Clock::Get().GetUnscaledFrameSeconds();
    if (ball)
        m_Counted = std::max(m_Counted, GetCarryMetres(ball->GetTransform().GetPosition()));
    SetWords(m_SixDistance, std::to_string(std::min(static_cast<int>(m_Counted), m_Metres - 1)));
}

void UI_UmpireSIgnal::OnCreate()
{
    MatchEvents::Get().onSignal.Add(this, &UI_UmpireSIgnal::OnSignal);
    MatchEvents::Get().onBallDead.Add(this, &UI_UmpireSIgnal::OnBallDead);
    MatchEvents::Get().onActorsPlaced.Add(this, &UI_UmpireSIgnal::OnBallBegun);
    CutSceneEvents::Get().onBegan.Add(*this, [this](const CutSceneStart&) { Hide(); });
}

void UI_UmpireSIgnal::OnBallBegun()
{
    CancelCalls(&UI_UmpireSIgnal::ShowWicket);
    Hide();
    if (GetIsReplayShown())
        return;
    m_ReasonOut     = {};
    m_IsWicketShown = false;
}

// Broken stumps and catches need no appeal, and play may go on at once.
void UI_UmpireSIgnal::OnBallDead(const BallOutcome& ball)
{
    constexpr float SeenFirst = 0.6f;

    if (FindDismissal(ball.outEvent) && !GetIsReplayShown())
        CallLater(&UI_UmpireSIgnal::ShowWicket, SeenFirst);
}

void UI_UmpireSIgnal::ShowWicket()
{
    m_ReasonOut     = FindReasonOut(*GamePlayController::Instance());
    m_IsWicketShown = true;
    Show(UmpireSignal::kOut);
}

void UI_UmpireSIgnal::OnSignal(UmpireSignal signal)
{
    if (m_IsWicketShown && signal == UmpireSignal::kOut)
        return;
    if (m_ReasonOut.empty())
        m_ReasonOut = FindReasonOut(*GamePlayController::Instance());
    Show(signal);
}

void UI_UmpireSIgnal::Show(UmpireSignal signal)
{
    Hide();
    const auto look = std::ranges::find(SignalLooks, signal, &SignalLook::signal);
    if (look == std::end(SignalLooks) || !m_ImageSignal || !m_Reason)
        return;
    m_ImageSignal.Get()->SetIcon(look->icon);
    SetWords(m_SignalName, look->name);
    const DismissalRule* wayOut = FindWayOut(signal);
    SetWords(m_WayOut, wayOut ? wayOut->words : "");
    SetWords(m_Reason, m_ReasonOut);
    m_Reason.Get()->GetGameObject().SetActive(!m_ReasonOut.empty());
    SetShown(m_Words, wayOut != nullptr);
    SetVisiblity(true);
    CallLater(&UI_UmpireSIgnal::Hide, SecondsOfSignalName);
}

void UI_UmpireSIgnal::SetVisiblity(bool flag)
{
    CancelCalls(&UI_UmpireSIgnal::Hide);
    SetShown(m_ImageBase, flag);
}

void PrecisionMeter::SetPrecisionMeter(bool enablePrecisionMeter)
{
    m_IsOn = enablePrecisionMeter;
    SetWords(ModeToSwitch, m_IsOn ? "Switch to Fast" : "Switch to Slow");
    const GamePlayController* play = GamePlayController::Instance();
    if (BowlerController* bowler = play ? play->GetBowlerController() : nullptr)
        bowler->SetTimeScaleAtBallRelease(m_IsOn ? PreciseFlight : FastFlight);
    if (BatsmanController* batsmen = play ? play->GetBatsmanController() : nullptr)
        batsmen->isPrecisionMeterEnabled = m_IsOn;
}

void PrecisionMeter::TogglePrecisionMeter()
{
    SetPrecisionMeter(!m_IsOn);
}

// Only between two balls, because a stroke that has begun keeps its speed. Not online, where the bowler's device decides how fast
// the ball comes: this player would only swing more slowly, and later bowl faster to the other one.
void PrecisionMeter::OnFrame()
{
    const GamePlayController* play = GamePlayController::Instance();
    const GameManager*        game = GameManager::Instance();
    const bool isOffered = play && play->GetIsUserBatting() && !play->GetIsReplay() && game && game->IsSinglePlayer() &&
                           !play->GetVisibility().GetIsHidden(Sight::PauseButton);
    SetShown(m_Switch, isOffered);
    if (isOffered && (Input::Get().GetWentDown(Key::P) || Input::Get().GetWentDown(PadButton::RightStick)))
        TogglePrecisionMeter();
}
