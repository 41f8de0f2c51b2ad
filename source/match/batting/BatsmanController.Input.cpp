#include "match/batting/BatsmanController.h"

#include "data/tables/DifficultyTables.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/batting/UIBattingControl.h"

#include <array>
#include <cmath>

namespace
{
// The stick, the arrow keys and the left stick of a gamepad.
constexpr std::string_view Across = "H_ShotDir", UpDown = "V_ShotDir";

// Three acts that lie as their buttons do on the screen: push, stroke and loft, and afterwards no, run and dive.
struct ActKey
{
    Key       key;
    PadButton button;
};
constexpr std::array<ActKey, 3> Acts{ { { Key::A, PadButton::X }, { Key::S, PadButton::A }, { Key::D, PadButton::Y } } };

bool GetWentDown(ActKey act)
{
    return Input::Get().GetWentDown(act.key) || Input::Get().GetWentDown(act.button);
}
}

void BatsmanController::ReadControls()
{
    UIBattingControl* controls = m_UIBattingControl.Get();
    if (!controls)
        return;
    switch (controls->GetStage())
    {
    case UIBattingControl::Stage::None: return;
    case UIBattingControl::Stage::Shot: return ReadShot(*controls);
    case UIBattingControl::Stage::Running:
        if (GetWentDown(Acts[0]))
            OnCancelRun();
        if (GetWentDown(Acts[1]) || Input::Get().GetWentDown(Key::Space))
            OnStartRun();
        if (GetWentDown(Acts[2]))
            OnDive();
    }
}

void BatsmanController::ReadShot(UIBattingControl& controls)
{
    const Input& input = Input::Get();
    if (const std::optional<float> swipe = controls.TakeSwipe(); swipe && !UIBattingControl::GetUsesStick())
        PlayUserShot(*swipe);
    for (std::size_t i = 0; i < Acts.size(); ++i)
        if (GetWentDown(Acts[i]))
            PlayWithStick(static_cast<ShotType>(i));

    if (input.GetWentDown(Key::Q) || input.GetWentDown(PadButton::LeftShoulder))
        OnMoveToLeft();
    if (input.GetWentDown(Key::E) || input.GetWentDown(PadButton::RightShoulder))
        OnMoveToRight();
    if (input.GetWentDown(Key::W) || input.GetWentDown(PadButton::RightStick))
        OnProShotButtonClick(static_cast<int>(ProShotType::Backfoot));
    if (input.GetWentDown(Key::F) || input.GetWentDown(PadButton::B))
        OnProShotButtonClick(static_cast<int>(ProShotType::Leave));
}

// With swipes a button says how hard, and the swipe plays; with the stick, which says where, it plays at once.
void BatsmanController::OnShotButtonClick(int shotType)
{
    if (mb_IsUserShotPlayed)
        return;
    if (UIBattingControl::GetUsesStick())
        return PlayWithStick(static_cast<ShotType>(shotType));
    m_CurrentShotType = static_cast<ShotType>(shotType);
    ShowShotControls();
}

void BatsmanController::PlayWithStick(ShotType shotType)
{
    constexpr float DeadZone = 0.2f;
    const Vector2   stick(Input::Get().GetAxis(Across), Input::Get().GetAxis(UpDown));
    m_CurrentShotType = shotType;
    ShowShotControls();

    // At rest it means straight past the bowler.
    const bool isAtRest = glm::length(stick) < DeadZone;
    PlayUserShot(isAtRest ? (GetIsSeenFromBehind() ? 0.0f : 180.0f) : std::atan2(stick.x, stick.y) * DegreesPerRadian);
}

void BatsmanController::OnProShotButtonClick(int shotType)
{
    const auto foot = static_cast<ProShotType>(shotType);
    if (foot == ProShotType::Leave)
    {
        if (GetCanPlay())
            LeaveBall();
        return;
    }
    m_CurrentProShotType = foot == m_CurrentProShotType ? ProShotType::Frontfoot : foot;
    ShowShotControls();
}

// Moving in the crease

void BatsmanController::OnMoveButtonClick(int index, bool bIsDoubleStepMove)
{
    const float side = (index == 0) == GetIsSeenFromBehind() ? 1.0f : -1.0f;
    Step(side * (bIsDoubleStepMove ? TwoSteps : OneStep));
}

void BatsmanController::Step(float metres)
{
    constexpr float Seconds = 0.58f, Farthest = 0.6f;  // from where he takes guard

    const Ball* ball = GetBall();
    const float x    = GetStriker().GetPosition().x;
    if (mf_BatsmanMoveTimeCounter > 0 || mb_IsUserShotPlayed || std::abs(x + metres) > Farthest ||
        (ball && ball->GetHasHitBat()))
        return;
    MoveAcross(metres, Seconds);
    const bool isToOff = (metres < 0) == (m_BatsmanOnStrikeHandType != BatsmanHand::kLeftHand);
    PlayBatsmanAnim(isToOff ? AnimationIndex::kMoveFront : AnimationIndex::kMoveBack, 0, true);
}

void BatsmanController::MoveAcross(float metres, float seconds)
{
    m_WayAcross               = metres;
    mf_BatsmanMoveTimeCounter = seconds;
}

void BatsmanController::AdvanceStep(float seconds)
{
    GameObject* striker = GetStriker().GetObject();
    if (mf_BatsmanMoveTimeCounter <= 0 || !striker)
        return;
    const float way = m_WayAcross * std::min(1.0f, seconds / mf_BatsmanMoveTimeCounter);
    m_WayAcross -= way;
    mf_BatsmanMoveTimeCounter -= seconds;
    Transform& place = striker->GetTransform();
    place.SetPosition(place.GetPosition() + Vector3(way, 0, 0));
}

// Which way is up on the screen.
bool BatsmanController::GetIsSeenFromBehind() const
{
    const Camera* camera = Camera::GetMain();
    return camera && camera->GetTransform().GetForward().z < 0;
}

// What he sees

void BatsmanController::OnBowlingStarted()
{
    CancelCalls("OnTransitionToIdleAnimation");
    OnTransitionToStanceAnimation();
    setBattingControls();
}

void BatsmanController::setBattingControls()
{
    UIBattingControl* controls = m_UIBattingControl.Get();
    if (!controls || !GetIsUserBatting())
        return;
    Input::Get().BindAxis(Across, { .negative = Key::Left, .positive = Key::Right, .pad = PadAxis::LeftX });
    Input::Get().BindAxis(UpDown, { .negative = Key::Down, .positive = Key::Up, .pad = PadAxis::LeftY });
    controls->Show(UIBattingControl::Stage::Shot);
    ShowShotControls();
}

void BatsmanController::ShowShotControls()
{
    UIBattingControl* controls = m_UIBattingControl.Get();
    if (!controls)
        return;
    controls->ShowChoice(m_CurrentShotType, m_CurrentProShotType);

    const GameDataReader& tables  = GameDataReader::Instance();
    const BatsmanStats*   striker = GetOnStrikeBatsmanStats();
    if (const auto* zones = tables.GetTimingMeterData_ML(GetBatsmanOnStrikeTechnique()); zones && striker)
        controls->ShowZones(*zones, tables.GetTimingMeterModData_ML(m_CurrentShotType, striker->batsmanType));
}

void BatsmanController::HideHUDControls()
{
    if (UIBattingControl* controls = m_UIBattingControl.Get())
        controls->Show(UIBattingControl::Stage::None);
}
