/*
 * Runs the practice as a loop between a menu and the balls that follow each other. OnPlay takes
 * the options from the rows, sets up both players and hides the menu; OnPause brings it back.
 * While the menu is hidden, a released ball starts a timer, and EndBall resets play for the next
 * one when the timer runs out or the ball lies still. m_IsMenuShown decides what the buttons and a
 * loss of focus do.
 */
#include "modes/nets/UINetsMenu.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/app/Application.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "engine/ui/Ui.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/ModelPicture.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using Defines::BatsmanHand;
using Defines::BowlerArm;
using Defines::BowlerType;
using Defines::SceneID;

REFLECT(UINetsMenu)
{
    FIELD(m_Menu);
    FIELD(m_PauseButton);
    FIELD(m_BatMark);
    FIELD(m_BowlMark);
    FIELD(m_BatModels);
    FIELD(m_BowlModels);
    FIELD(m_Hand);
    FIELD(m_Type);
    FIELD(m_Arm);
    FIELD(m_Side);
    METHOD(OnBat);
    METHOD(OnBowl);
    METHOD(OnBack);
    METHOD(OnPlay);
    METHOD(OnPause);
}

namespace
{
// Only for the entry: the scene dresses the players.
constexpr int UsersTeam = 3, OpponentsTeam = 0;

struct BowlerChoice
{
    BowlerType               type;
    Defines::BowlingAnimType action;
    std::string_view         name;  // for the analytics
};
// In the order of the options in m_Type, because the chosen number is the index here: 2 gives
// kOffSpin, its action and "OFF SPIN".
constexpr BowlerChoice Bowlers[]{
    { BowlerType::kFast, Defines::BowlingAnimType::Fast_Tarvok, "FAST" },
    { BowlerType::kMedium, Defines::BowlingAnimType::None, "MEDIUM" },
    { BowlerType::kOffSpin, Defines::BowlingAnimType::OffSpin_Mardell, "OFF SPIN" },
    { BowlerType::kLegSpin, Defines::BowlingAnimType::LegSpin_Torvin, "LEG SPIN" },
};

// Seconds until the next ball, which comes earlier if the present one has stopped.
constexpr float LongestBall = 8, LongestBallWithMeter = 4;

std::string_view GetHandName(int hand)
{
    return hand == 0 ? "RIGHT HAND" : "LEFT HAND";
}
}

void UINetsMenu::OnStart()
{
    GameDataReader& tables = GameDataReader::Instance();
    // The player details are loaded only if they are still empty, the tables of the match type at
    // each start. On failure nothing is subscribed and the menu isn't set up.
    if ((tables.m_allPlayersDetailsDict.empty() && !tables.LoadData()) || !tables.LoadDataBasedOnMatchType())
        return Log::Error("The nets stay closed: see above which tables are missing.");
    SoundManager::Instance().PlayNetAbianceSound();
    GamePlayController::Instance()->GetBowlerController()->onBallReleased.Add(this, &UINetsMenu::OnBallReleased);
    // A player who switches away during practice comes back to the menu. If it is already shown,
    // nothing needs to be done.
    Application::Get().onFocusChanged.Add(*this, [this](bool hasFocus) {
        if (!hasFocus && !m_IsMenuShown)
            OnPause();
    });
    Choose(true);
    ShowMenu(true);
}

// Changing between batting and bowling starts the choice afresh: the stored options return to 0,
// and all four rows go back to their first option. Only the models of the chosen side move.
void UINetsMenu::Choose(bool isBatting)
{
    m_Choices = { .isBatting = isBatting };
    SetShown(m_BatMark, isBatting);
    SetShown(m_BowlMark, !isBatting);
    m_BatModels.Get()->SetIsMoving(isBatting);
    m_BowlModels.Get()->SetIsMoving(!isBatting);
    for (const Handle<ChoiceRow>& row : { m_Hand, m_Type, m_Arm, m_Side })
        row.Get()->SetChosen(0);
}

// The one place that switches between menu and practice. The menu, the pause button, the pause of
// the game and the key focus have to change together; otherwise the game could run behind the
// menu.
void UINetsMenu::ShowMenu(bool isShown)
{
    m_IsMenuShown = isShown;
    if (isShown)
        AnalyticsEvent::Instance().PracticeMatchEnter(
            fmt::format("{}", Clock::Get().GetRealSeconds() - GameManager::Instance()->buttonClickedTimeStamp));
    SetShown(m_Menu, isShown);
    SetShown(m_PauseButton, !isShown);
    GamePlayController::Instance()->SetGamePaused(isShown, true);
    Ui::Get().focus.SetTakesKeys(isShown);
}

void UINetsMenu::OnBack()
{
    // The speed of the nets must not carry over into the main menu.
    GameSpeed::Get().SetTimeScale(1);
    SoundManager::Instance().PlayMainMenuSound();
    GameManager::Instance()->LoadLevelAsync(SceneID::MAIN_MENU);
}

void UINetsMenu::OnPause()
{
    ShowMenu(true);
}

// Serves the first start as well as the return from a pause. Options changed during the pause
// therefore take effect, and play goes on with a new ball, not with the interrupted one.
void UINetsMenu::OnPlay()
{
    m_Choices.batsmanHand = m_Hand.Get()->GetChosen();
    m_Choices.bowlerType  = m_Type.Get()->GetChosen();
    m_Choices.bowlerHand  = m_Arm.Get()->GetChosen();
    m_Choices.bowlerSide  = m_Side.Get()->GetChosen();

    GameManager::Instance()->SetMatchEntry(
        { .userTeam = UsersTeam, .opponentTeam = OpponentsTeam, .isUserBatting = m_Choices.isBatting });

    GamePlayController& play   = *GamePlayController::Instance();
    // The row must not offer more options than the table has entries, since the index isn't
    // checked.
    const BowlerChoice& bowler = Bowlers[m_Choices.bowlerType];
    play.GetBatsmanController()->SetBatsmanStatsForNets(
        Defines::BatsmanType::kDefensive, m_Choices.batsmanHand == 0 ? BatsmanHand::kRightHand : BatsmanHand::kLeftHand);
    play.GetBowlerController()->SetBowlerStatsForNets(
        bowler.type, m_Choices.bowlerHand == 0 ? BowlerArm::kRight : BowlerArm::kLeft,
        m_Choices.bowlerSide == 0 ? BowlingSide::kOverTheWicket : BowlingSide::kRoundTheWicket, bowler.action);
    ReportPractice();
    // EndBall also cancels a timer left from before the pause, which would otherwise cut the new
    // ball short.
    ShowMenu(false);
    EndBall();
}

void UINetsMenu::ReportPractice() const
{
    // Right-handed batting against leg spin gives "BAT", " | RIGHT HAND" and "LEG SPIN | RIGHT
    // HAND | OVER THE WICKET".
    AnalyticsEvent::Instance().PracticeMatchDetails(
        m_Choices.isBatting ? "BAT" : "BOWL", fmt::format(" | {}", GetHandName(m_Choices.batsmanHand)),
        fmt::format("{} | {} | {}", Bowlers[m_Choices.bowlerType].name, GetHandName(m_Choices.bowlerHand),
                    m_Choices.bowlerSide == 0 ? "OVER THE WICKET" : "ROUND THE WICKET"));
}

void UINetsMenu::OnBallReleased()
{
    const bool hasMeter = GamePlayController::Instance()->GetBatsmanController()->isPrecisionMeterEnabled;
    // One timer at a time: the limit counts from the latest release, 4 seconds with the precision
    // meter and 8 without.
    CancelCalls(&UINetsMenu::EndBall);
    CallLater(&UINetsMenu::EndBall, hasMeter ? LongestBallWithMeter : LongestBall);
}

void UINetsMenu::EndBall()
{
    // EndBall may come early, from OnStep or OnPlay. Without this the old timer would still fire
    // and reset the next ball.
    CancelCalls(&UINetsMenu::EndBall);
    GamePlayController::Instance()->ResetGamePlayCycle(false, false, false);
}

void UINetsMenu::OnStep()
{
    // The pending call tells that a ball has been released and not yet ended. As EndBall removes
    // it, a ball that lies still causes one reset, not one in each step.
    if (GetIsCallPending(&UINetsMenu::EndBall) && GamePlayController::Instance()->GetBallController()->GetIsLyingStill())
        EndBall();
}

void UINetsMenu::OnFrame()
{
    // The same button pauses and goes on, but a second quick press isn't for the menu that has just appeared.
    if (Input::Get().GetWentDown(PadButton::Start) && !(m_IsMenuShown && Ui::Get().focus.GetIsSurprise()))
        return m_IsMenuShown ? OnPlay() : OnPause();
    if (!Input::Get().GetBackWentDown())
        return;
    if (m_IsMenuShown)
        OnBack();
    else if (!Input::Get().GetWentDown(PadButton::B))  // there it plays a shot
        OnPause();
}
