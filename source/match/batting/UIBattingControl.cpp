#include "match/batting/UIBattingControl.h"

#include "core/settings/Settings.h"
#include "data/tables/BattingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/BattingPresets.h"
#include "match/batting/Crease.h"
#include "match/batting/TimingMeter.h"
#include "match/batting/UserShot.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchVisibility.h"
#include "ui/widgets/SwipeArea.h"

#include <array>
#include <cmath>

REFLECT(UIBattingControl)
{
    HookOrder(-2);  // before the match controller, so that a command is applied in the same step
    FIELD(m_ShotButtons);
    FIELD(m_Stick);
    FIELD(m_MoveButtons);
    FIELD(m_StrikerHand);
    FIELD(m_Shots);
    FIELD(m_Feet);
    FIELD(m_StartRun);
    FIELD(m_CancelRun);
    FIELD(m_Dive);
    FIELD(m_RunLabel);
    FIELD(m_Swipes);
    FIELD(m_TimingMeter);
    FIELD(m_AdvicePanel);
    FIELD(m_Advice);
    FIELD(m_ConfidenceMeter);
    FIELD(m_ConfidencePercent);
    FIELD(m_ConfidenceBar);
    METHOD(OnShotButtonClick);
    METHOD(OnProShotButtonClick);
    METHOD(OnMoveButtonClick);
    METHOD(OnRunButtonClick);
}

namespace
{
// The stick, the arrow keys and the left stick of a gamepad
constexpr std::string_view Across = "H_ShotDir", UpDown = "V_ShotDir";

struct BattingKey
{
    Key       key;
    PadButton button;

    bool GetWentDown() const { return Input::Get().GetWentDown(key) || Input::Get().GetWentDown(button); }
};

// The keys lie as their buttons do on the screen: push, stroke and loft, and afterwards no, run and dive.
constexpr std::array<BattingKey, 3> ActKeys{ { { Key::A, PadButton::X }, { Key::S, PadButton::A }, { Key::D, PadButton::Y } } };
constexpr std::array<BattingKey, 2> StepKeys{ { { Key::Q, PadButton::LeftShoulder }, { Key::E, PadButton::RightShoulder } } };
constexpr std::array<BattingKey, 4> FootKeys{
    { { Key::Z, PadButton::Down }, { Key::X, PadButton::Left }, { Key::C, PadButton::Up }, { Key::F, PadButton::Right } }
};

// By ShotType, and by ProShotType
constexpr std::string_view ShotExplanations[] = { "Push: safe, for a single", "Stroke: hard along the ground",
                                                  "Loft: over the field, but it can be caught" };
constexpr std::string_view FootExplanations[] = { "Back foot: stay back and punch it", "Front foot: step towards the ball",
                                                  "Advance: down the pitch, but you can be stumped",
                                                  "Leave: let the ball go by" };

Vector2 GetStick()
{
    return { Input::Get().GetAxis(Across), Input::Get().GetAxis(UpDown) };
}

bool GetIsAiming(Vector2 stick)
{
    constexpr float DeadZone = 0.2f;
    return glm::length(stick) >= DeadZone;
}

// True if the top of the screen lies towards the bowler.
bool GetIsSeenFromBehind()
{
    const Camera* camera = Camera::GetMain();
    return camera && camera->GetTransform().GetForward().z < 0;
}

void Ask(const Command& command)
{
    GamePlayController::Instance()->GetCommands().Push(command);
}
}

const BatsmanController* UIBattingControl::GetBatsmen()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBatsmanController() : nullptr;
}

bool UIBattingControl::GetIsBowled()
{
    return GetBatsmen()->GetShotMoment() != BatsmanController::Moment::TooEarly;
}

void UIBattingControl::OnStart()
{
    Input::Get().BindAxis(Across, { .negative = Key::Left, .positive = Key::Right, .pad = PadAxis::LeftX });
    Input::Get().BindAxis(UpDown, { .negative = Key::Down, .positive = Key::Up, .pad = PadAxis::LeftY });
    MatchEvents::Get().onActorsPlaced.Add(this, &UIBattingControl::Reset);
    m_UsesStick = !Settings::GetIsSwipeControl();
}

void UIBattingControl::Reset()
{
    // With the stick or keys the last shot stays chosen, because the next one is likely the same. A swipe begins with a push.
    if (!m_UsesStick && !m_HasShotKeys)
        m_CurrentShotType = Defines::ShotType::Push;
    m_CurrentProShotType = Defines::ProShotType::Frontfoot;
    m_Explanation        = {};
    m_RefusalSeconds     = 0;
}

void UIBattingControl::OnStep()
{
    ReadInput();
}

void UIBattingControl::ReadInput()
{
    const BatsmanController* batsmen = GetBatsmen();
    if (!batsmen || GamePlayController::Instance()->GetDrivers().striker != Driver::Local)
        return;
    ReadSwipe();
    if (Ui::Get().focus.GetIsKept())
        return;  // the gamepad is in the players' talk
    // A key that is pressed too late for the shot gets an answer. Once the batsmen run, it calls a run.
    if (batsmen->GetPhase() == BatsmanController::Phase::Running)
        ReadRunKeys();
    else if (batsmen->GetPhase() != BatsmanController::Phase::Waiting)
        ReadShotKeys();
}

void UIBattingControl::NoteAim()
{
    const Vector2 stick = GetStick();
    if (!GetIsAiming(stick))
        return;
    m_Aim     = stick;
    m_AimedAt = Clock::Get().GetRealSeconds();
}

// A swipe counts when the player lifts the finger.
void UIBattingControl::ReadSwipe()
{
    SwipeArea*                   area = m_Swipes.Get();
    const std::optional<Vector2> way  = area ? area->TakeSwipe() : std::nullopt;
    if (!way || m_UsesStick)
        return;
    m_HasShotKeys = false;
    PlayShot(std::atan2(way->x, way->y) * DegreesPerRadian);
}

void UIBattingControl::ReadShotKeys()
{
    // While the player looks round the field, he wouldn't see what he chooses.
    if (!GetIsBowled() && GamePlayController::Instance()->GetVisibility().GetIsHidden(Sight::Controls))
        return;
    for (std::size_t i = 0; i < StepKeys.size(); ++i)
        if (StepKeys[i].GetWentDown())
            OnMoveButtonClick(static_cast<int>(i));
    for (std::size_t i = 0; i < FootKeys.size(); ++i)
        if (FootKeys[i].GetWentDown())
            ChooseFoot(static_cast<Defines::ProShotType>(i));
    // A gamepad's A that tells the bowler to go on isn't also a stroke.
    const BowlerController* bowler = GamePlayController::Instance()->GetBowlerController();
    if (bowler && bowler->GetIsWaitingForTap() && Input::Get().GetConfirmWentDown())
        return;
    // The same keys call a run as soon as the ball is played, answer a review, and skip what follows. None of that chooses a shot
    // for the next ball.
    const bool isChoosing = GetBatsmen()->GetPhase() != BatsmanController::Phase::Over &&
                            GetBatsmen()->GetShotMoment() != BatsmanController::Moment::Played;
    for (std::size_t i = 0; i < ActKeys.size(); ++i)
        if (ActKeys[i].GetWentDown())
        {
            if (isChoosing)
            {
                m_CurrentShotType = static_cast<Defines::ShotType>(i);
                m_HasShotKeys     = true;
            }
            // Until the ball is bowled a key only chooses, so that the meter shows the zones that will count.
            if (GetIsBowled())
                PlayShot(GetStickDegrees());
            else if (isChoosing)
                m_Explanation = ShotExplanations[i];
        }
}

void UIBattingControl::ReadRunKeys()
{
    // The shot's keys now call the runs. A second quick press was still meant for the shot. Space doesn't: it goes on everywhere
    // else, and who is in a hurry after a mishit would run himself out.
    if (m_SecondsToRun < ReactionSeconds)
        return;
    if (ActKeys[0].GetWentDown())
        Ask(RunCommand{ BattingButton::kButtonCancelRunning });
    if (ActKeys[1].GetWentDown())
        Ask(RunCommand{ BattingButton::kButtonStartRunning });
    if (ActKeys[2].GetWentDown())
        Ask(RunCommand{ BattingButton::kButtonDiveRBW });
}

void UIBattingControl::OnShotButtonClick(int shotType)
{
    // Ignores a late tap on SKIP, which is in the same place as the shot buttons.
    const BowlerController* bowler = GamePlayController::Instance()->GetBowlerController();
    if (bowler && bowler->GetIsWaitingForTap() && m_SecondsShown < ReactionSeconds)
        return;

    // With swipes, a second tap on the chosen shot takes it back, but not the second half of a double tap.
    if (!m_UsesStick)
        PointerWatch::Get().Forget();
    const auto type   = static_cast<Defines::ShotType>(shotType);
    m_CurrentShotType = type == m_CurrentShotType && !m_UsesStick ? Defines::ShotType::Push : type;
    m_Explanation     = ShotExplanations[static_cast<std::size_t>(m_CurrentShotType)];
    // Like a key, it only chooses until the ball is bowled.
    if (m_UsesStick && GetIsBowled())
        PlayShot(GetStickDegrees());
}

void UIBattingControl::OnProShotButtonClick(int footType)
{
    ChooseFoot(static_cast<Defines::ProShotType>(footType));
    if (m_UsesStick && GetIsBowled())
        PlayShot(GetStickDegrees(), true);
}

void UIBattingControl::ChooseFoot(Defines::ProShotType foot)
{
    m_CurrentProShotType = foot;
    m_Explanation        = FootExplanations[static_cast<std::size_t>(foot)];
}

void UIBattingControl::OnMoveButtonClick(int index)
{
    Ask(StepCommand{ (index == 0) == GetIsSeenFromBehind() ? OneStep : -OneStep });
}

// The small striker beside the buttons faces the same way as the real one on the screen.
void UIBattingControl::ShowMoveButtons(const BatsmanController& batsmen, bool isShown)
{
    if (GameObject* buttons = m_MoveButtons.Get())
        buttons->SetActive(isShown);
    const bool isLeftHanded = batsmen.GetBatsmanOnStrikeHandType() == Defines::BatsmanHand::kLeftHand;
    if (GameObject* picture = m_StrikerHand.Get())
        picture->GetTransform().SetLocalScale({ isLeftHanded == GetIsSeenFromBehind() ? -1 : 1, 1, 1 });
}

void UIBattingControl::OnRunButtonClick(int button)
{
    Ask(RunCommand{ static_cast<BattingButton>(button) });
}

// A stick at rest means past the bowler: straight, or from behind the batsman, where it's easier to aim, only roughly so.
float UIBattingControl::GetStickDegrees() const
{
    // A thumb often leaves the stick just before the other one taps the shot.
    constexpr float LetGoSeconds = 0.2f;
    const bool      isLetGo      = !GetIsAiming(GetStick()) && Clock::Get().GetRealSeconds() < m_AimedAt + LetGoSeconds;
    const Vector2   stick        = isLetGo ? m_Aim : GetStick();
    if (GetIsAiming(stick))
        return std::atan2(stick.x, stick.y) * DegreesPerRadian;
    if (!GetIsSeenFromBehind())
        return 180;
    const BatsmanShotIndices* ahead = GameDataReader::Instance().GetJoyStick(Defines::JoystickDirection::Centre);
    return ahead ? static_cast<float>(Random::Other().Int(ahead->angleMin, ahead->angleMax)) : 0;
}

void UIBattingControl::PlayShot(float screenDegrees, bool isFootButton)
{
    using enum BatsmanController::Moment;
    constexpr float EarlySeconds = 0.7f, LateSeconds = 3;

    const BatsmanController& batsmen = *GetBatsmen();
    const auto               moment  = batsmen.GetShotMoment();
    if (moment == Played)
        return;
    if (moment != Open)
    {
        GamePlayController::Instance()->GetBatsmanController()->NoteRefusedSwing();
        m_RefusalSeconds = moment == TooLate ? LateSeconds : EarlySeconds;
        return;
    }

    ShotCommand shot{ m_CurrentShotType, m_CurrentProShotType,
                      ToShotDegrees(screenDegrees, batsmen.GetBatsmanOnStrikeHandType(), GetIsSeenFromBehind()) };
    if (isFootButton)
        shot.presetShot = BattingPresets::Initialize()
                              .GetProShot(shot.foot, shot.type, GetShotDirection(GameDataReader::Instance(), shot.degrees))
                              .value_or(-1);
    Ask(shot);
}
