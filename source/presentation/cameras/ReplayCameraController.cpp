#include "presentation/cameras/ReplayCameraController.h"

#include "core/util/MathUtilities.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/ShowAssets.h"
#include "engine/Log.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/fielding/FielderControllerBase.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "presentation/cameras/BowlerCameraController.h"
#include "presentation/cameras/ReplayCamType.h"

REFLECT(ReplayCameraController)
{}

void ReplayCameraController::OnCreate()
{
    for (ReplayCamType* camera : GetGameObject().GetAllBelow<ReplayCamType>(true))
        cameras.emplace_back(camera);
    DeActivateAll();

    fieldingCameraData = std::make_shared<FieldingCameraDataHolder>();
    if (!LoadTable("Data/GamePlay/FieldingCameras", *fieldingCameraData))
        Log::Error("No camera knows which balls to follow: all of them are seen from straight behind the bowler.");

    MatchEvents& events = MatchEvents::Get();
    events.onActorsPlaced.Add(this, &ReplayCameraController::OnActorsPlaced);
    events.onBallPlayed.Add(this, &ReplayCameraController::OnBallPlayed);
    events.onBallDead.Add(this, &ReplayCameraController::OnBallDead);
}

void ReplayCameraController::OnActorsPlaced()
{
    ResetFielderList();
    ActivateCamera(Defines::ReplayCameraType::BowlingViewWithAnim);
}

void ReplayCameraController::OnBallPlayed(const BallPlayed& ball)
{
    const GamePlayController* play     = GamePlayController::Instance();
    const FieldingManager*    fielders = play ? play->GetFieldingManager() : nullptr;
    if (!fielders)
        return;
    ActivateFieldingCamera({
        .degrees        = ball.degrees,
        .isLofted       = ball.isLofted,
        .isClean        = ball.isClean,
        .isOffBody      = ball.isOffBody,
        .takenAt        = MathUtilities::GetDistanceExcludingYAxis(fielders->GetBallFielderIntersectionPoint(), Zero),
        .isTakenClosely = fielders->GetIsCloseInFielderActivated(),
    });
}

void ReplayCameraController::OnBallDead(const BallOutcome& ball)
{
    if (ball.outEvent == BattingStatus::kBowled)
        return ShowWicket(nullptr);
    for (FielderControllerBase* fielder : GameObject::FindAll<FielderControllerBase>())
        if (ball.caughtBy != 0 && fielder->GetFielderStats().ID == ball.caughtBy)
            return ShowWicket(&fielder->GetBody().GetOwner());
}

void ReplayCameraController::ActivateCamera(Defines::ReplayCameraType type, GameObject* target)
{
    const auto found = std::ranges::find_if(
        cameras, [&](const Handle<ReplayCamType>& camera) { return camera && camera.Get()->GetShows(type); });
    if (found == cameras.end())
        return Log::Warning("No camera shows " + ToText(type) + ". The last one goes on.");

    GameObject& chosen = found->Get()->GetGameObject();
    for (const Handle<ReplayCamType>& camera : cameras)
        if (camera && &camera.Get()->GetGameObject() != &chosen)
            camera.Get()->GetGameObject().SetActive(false);
    m_CurrentCamera = chosen.Get<VirtualCamera>();
    currentCamType  = type;
    if (target)
        setLookTarget(target);
    chosen.SetActive(true);
}

void ReplayCameraController::DeActivateAll()
{
    Scheduler::Get().Stop(m_NextSwitch);
    for (const Handle<ReplayCamType>& camera : cameras)
        if (camera)
            camera.Get()->GetGameObject().SetActive(false);
    m_CurrentCamera = nullptr;
}

BowlerCameraController* ReplayCameraController::GetBowlerCameraController() const
{
    return GetGameObject().GetBelow<BowlerCameraController>(true);
}

void ReplayCameraController::setLookTarget(GameObject* target)
{
    if (VirtualCamera* camera = m_CurrentCamera.Get())
        camera->SetLookAt(target);
}

void ReplayCameraController::ActivateFieldingCamera(const FieldedBall& ball)
{
    const FieldingCamera next = ChooseFieldingCamera(*fieldingCameraData, ball, Random::Other());
    SwitchLater(next.view, fieldingCameraData->fixedCameraSwitchDelay + next.delay);
}

void ReplayCameraController::ShowWicket(GameObject* taker)
{
    constexpr float Caught = 0.9f, Bowled = 0.5f;  // seconds
    if (taker)
        SwitchLater(Defines::ReplayCameraType::TransformBased, Caught, taker);
    else
        SwitchLater(Defines::ReplayCameraType::StumpCamBatting, Bowled);
}

void ReplayCameraController::SwitchLater(Defines::ReplayCameraType view, float delay, GameObject* faced)
{
    Scheduler::Get().Stop(m_NextSwitch);
    m_NextSwitch =
        Scheduler::Get().Start(SwitchAfter(view, delay, faced), { .segment = Segment::FixedStep, .owner = &GetGameObject() });
}

Routine ReplayCameraController::SwitchAfter(Defines::ReplayCameraType view, float delay, Handle<GameObject> faced)
{
    co_await Seconds(delay);
    ActivateCamera(view);
    if (faced)
        showCameraFacingTransform(faced.Get()->GetTransform());
}

// From between him and the pitch: there all fielders look.
void ReplayCameraController::showCameraFacingTransform(const Transform& who)
{
    constexpr Vector3 Chest{ 0, 1.2f, 0 };
    constexpr float   Distance = 6, Height = 0.5f;

    VirtualCamera* camera = m_CurrentCamera.Get();
    const Vector3  place  = who.GetPosition() + Chest;
    const Vector3  inward(-place.x, 0, -place.z);
    if (!camera)
        return;
    const Vector3 way = glm::length(inward) > 1 ? glm::normalize(inward) : Forward;
    camera->GetTransform().SetPosition(place + way * Distance + Up * Height);
    camera->GetTransform().LookAt(place);
}

void ReplayCameraController::ResetFielderList()
{
    Scheduler::Get().Stop(m_NextSwitch);
}
