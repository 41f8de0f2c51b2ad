#include "presentation/cameras/ReplayCameraController.h"

#include "data/tables/EncryptedTable.h"
#include "data/tables/ShowAssets.h"
#include "engine/Log.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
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
    Scheduler::Get().Stop(m_NextSwitch);
    m_NextSwitch = Scheduler::Get().Start(SwitchAfter(next.view, fieldingCameraData->fixedCameraSwitchDelay + next.delay),
                                          { .segment = Segment::FixedStep, .owner = &GetGameObject() });
}

Routine ReplayCameraController::SwitchAfter(Defines::ReplayCameraType view, float delay)
{
    co_await Seconds(delay);
    ActivateCamera(view);
}

void ReplayCameraController::ResetFielderList()
{
    Scheduler::Get().Stop(m_NextSwitch);
}
