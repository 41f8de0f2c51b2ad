#include "presentation/cameras/CheckFieldView.h"

#include "core/defines/Constants.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/cast/SeeThrough.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/cameras/CameraLookat.h"
#include "presentation/cameras/LiveCoverage.h"
#include "presentation/cameras/ReplayCameraController.h"
#include "ui/SceneParts.h"
#include "ui/widgets/SwipeArea.h"
#include "user/manager/GameManager.h"

#include <cctype>

REFLECT(CheckFieldView)
{
    HookOrder(960);  // after CameraLookat
    FIELD(m_CheckField);
    FIELD(m_CheckFieldText);
    FIELD(m_TurnArea);
    FIELD(m_Places);
    METHOD(onCheckFieldButtonClick);
}

namespace
{
constexpr float AheadDegrees = 180;  // a batsman looks along -z

bool GetIsWaitingInHelmetView()
{
    const GamePlayController* play   = GamePlayController::Instance();
    const GameManager*        game   = GameManager::Instance();
    const BowlerController*   bowler = play ? play->GetBowlerController() : nullptr;
    return bowler && bowler->GetIsWaitingForTap() && game && game->IsSinglePlayer() &&
           game->GetMatchTerms().BattingCamSelected == BattingCam::Helmet;
}

// The back key also ends the view. It has reached the match's screens before, which can't pause play without the pause button.
bool GetIsAsked(bool isOpen)
{
    const Input& input = Input::Get();
    return input.GetWentDown(Key::V) || input.GetWentDown(PadButton::LeftStick) || (isOpen && input.GetBackWentDown());
}

// "DeepMidWicket2": "DEEP MID WICKET"
std::string GetPlaceTitle(FielderType place)
{
    std::string title;
    for (const char letter : ToText(place))
    {
        if (std::isupper(static_cast<unsigned char>(letter)) && !title.empty())
            title += ' ';
        if (!std::isdigit(static_cast<unsigned char>(letter)))
            title += static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    }
    return title;
}
}

void CheckFieldView::onCheckFieldButtonClick()
{
    setCheckField(!m_IsOpen);
}

void CheckFieldView::OnFrame()
{
    const bool isWaiting = GetIsWaitingInHelmetView();
    if (m_IsOpen && !isWaiting)
        setCheckField(false);
    // Hidden during a pause, because its canvas is above the pause menu.
    const bool isPaused = isWaiting && GamePlayController::Instance()->GetIsGamePaused();
    SetShown(m_CheckField, isWaiting && !isPaused);
    if (isWaiting && !isPaused && GetIsAsked(m_IsOpen))
        onCheckFieldButtonClick();
    m_TurnArea.Get()->GetGameObject().SetActive(m_IsOpen && !isPaused);
}

void CheckFieldView::setCheckField(bool checkField)
{
    GamePlayController*     play    = GamePlayController::Instance();
    ReplayCameraController* cameras = ReplayCameraController::Instance();
    if (!play || !cameras)
        return;
    m_IsOpen  = checkField;
    m_Yaw     = AheadDegrees;
    m_WasHeld = false;
    SetWords(m_CheckFieldText, checkField ? "RESUME GAME" : "CHECK FIELD");
    SetShown(m_Places, checkField);

    // While the controls are hidden, the bowler waits.
    play->GetVisibility().Hide(*this, checkField ? Sight::ForFillUpCams : Sight::None);
    if (checkField)
        cameras->ActivateCamera(Defines::ReplayCameraType::BattingCamera);
    else if (LiveCoverage* coverage = cameras->GetComponent<LiveCoverage>())
        coverage->setStartCamera();
    m_StrikerAlpha = SeeThrough::UsualAlpha;
}

// A swipe across the whole screen turns the view once round.
void CheckFieldView::OnLateFrame()
{
    constexpr float KeyDegreesPerSecond = 110;

    const ReplayCameraController* cameras = ReplayCameraController::Instance();
    VirtualCamera*                view    = cameras ? cameras->CurrentCamera() : nullptr;
    const SwipeArea*              area    = m_TurnArea.Get();
    if (!m_IsOpen || !view || !area || GamePlayController::Instance()->GetIsGamePaused())
        return;

    const Input& input = Input::Get();
    const float  keys  = static_cast<float>(input.GetIsHeld(Key::Right)) - static_cast<float>(input.GetIsHeld(Key::Left));
    m_Yaw += (keys + input.GetPadAxis(PadAxis::LeftX)) * KeyDegreesPerSecond * Clock::Get().GetUnscaledFrameSeconds();
    if (!std::exchange(m_WasHeld, area->GetIsHeld()))
        m_YawWhenHeld = m_Yaw;
    if (area->GetIsHeld())
        m_Yaw = m_YawWhenHeld - area->GetWay().x / Canvas::GetScreenUnits().x * 360;
    view->GetTransform().SetRotation(FromEulerDegrees({ 0, m_Yaw, 0 }));
    SeeThroughStriker();
    if (const Camera* camera = Camera::GetMain())
        NameFielders(*camera);
}

// Towards the keeper his own shoulders would cover the field.
void CheckFieldView::SeeThroughStriker()
{
    const float        alpha   = std::cos(m_Yaw * RadiansPerDegree) > 0 ? 0 : SeeThrough::UsualAlpha;
    BatsmanController* batsmen = GamePlayController::Instance()->GetBatsmanController();
    if (batsmen && std::exchange(m_StrikerAlpha, alpha) != alpha)
        batsmen->setMaterialsForOnStrikeBatsman(true, alpha);
}

void CheckFieldView::NameFielders(const Camera& camera)
{
    constexpr float LeastMetresAbove = 3, MostMetresAbove = 5, LeastScale = 0.75f, FullScaleMetres = 25;

    const FieldingManager* side   = GamePlayController::Instance()->GetFieldingManager();
    GameObject*            places = m_Places.Get();
    if (!side || !places)
        return;
    const std::vector<FielderController*> fielders = side->GetFielders();
    while (places->GetChildren().size() < fielders.size())
        places->GetChild(0)->Clone(places);
    for (std::size_t i = 0; i < fielders.size(); ++i)
    {
        GameObject&   label = *places->GetChildren()[i];
        const Vector3 place = fielders[i]->GetBody().GetOwner().GetTransform().GetPosition();
        const float   away  = glm::length(Vector2(place.x, place.z)) / Defines::kMaxBoundaryRadius;  // 1 at the rope
        const float   above = std::clamp(MostMetresAbove * away, LeastMetresAbove, MostMetresAbove);
        const Vector3 seen  = camera.WorldToViewport(place + Up * above);
        label.SetActive(seen.z > 0);
        if (seen.z <= 0)
            continue;
        label.GetBelow<Text>(true)->SetText(GetPlaceTitle(fielders[i]->GetInitialFielderType()));
        label.GetTransform().SetLocalScale(Vector3(std::clamp(FullScaleMetres / seen.z, LeastScale, 1.0f)));
        UiRect::Of(label).SetPosition((Vector2(seen) - 0.5f) * Canvas::GetScreenUnits());
    }
}
