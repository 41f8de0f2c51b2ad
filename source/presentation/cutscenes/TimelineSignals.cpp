#include "presentation/cutscenes/TimelineSignals.h"

#include "core/sound/SoundManager.h"
#include "core/util/Turning.h"
#include "engine/animation/Director.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Stumps.h"
#include "match/cast/PlayerLook.h"
#include "match/gameplay/GamePlayController.h"
#include "presentation/cutscenes/ParticleRig.h"
#include "presentation/stadium/Stadium.h"

REFLECT(TimelineSignals)
{
    METHOD(PlaySound);
    METHOD(TakeOffHeadgear);
    METHOD(TakeOffBails);
    METHOD(PullUpStumps);
    METHOD(FilmBigScreen);
    METHOD(TriggerParticle);
}

void TimelineSignals::PlaySound(const std::string& event)
{
    SoundManager::Instance().PlaySFXEventSound(event, 1, 1, 1);
}

void TimelineSignals::TakeOffHeadgear(const std::string& role)
{
    if (GameObject* actor = GetComponent<Director>()->GetBound(role))
        PutOn(*actor, Headgear::None);
}

void TimelineSignals::TakeOffBails()
{
    const GamePlayController* play   = GamePlayController::Instance();
    const Stumps*             stumps = play ? play->GetStumpAtBowler() : nullptr;
    for (const char* name : { "LeftBail", "RightBail" })
        Remove(stumps ? stumps->GetGameObject().FindBelow(name) : nullptr);
}

void TimelineSignals::PullUpStumps()
{
    if (const GamePlayController* play = GamePlayController::Instance())
        for (const Stumps* stumps : { play->GetStumpAtBatsman(), play->GetStumpAtBowler() })
            for (GameObject* piece : stumps ? stumps->GetGameObject().GetChildren() : std::vector<GameObject*>())
                Remove(piece);
}

void TimelineSignals::Remove(GameObject* piece)
{
    if (!piece || !piece->GetIsActive())
        return;
    piece->SetActive(false);
    m_RemovedPieces.emplace_back(piece);
}

void TimelineSignals::FilmBigScreen()
{
    Stadium*       stadium = Stadium::Instance();
    VirtualCamera* camera  = FindShotCamera();
    if (!stadium || !camera)
        return;
    camera->SetEnabled(false);
    stadium->ShowSideScreenCam();
}

// Null until the director has created it for the first shot.
VirtualCamera* TimelineSignals::FindShotCamera() const
{
    const GameObject* camera = GetGameObject().FindPath("Camera_CutScene");
    return camera ? camera->Get<VirtualCamera>() : nullptr;
}

void TimelineSignals::TriggerParticle(const std::string& prop)
{
    const GameObject* object = GetComponent<Director>()->GetBound(prop);
    if (ParticleRig* rig = object ? object->GetBelow<ParticleRig>() : nullptr)
        rig->TriggerParticle();
}

void TimelineSignals::PutBack()
{
    for (const Handle<GameObject>& piece : std::exchange(m_RemovedPieces, {}))
        if (piece)
            piece.Get()->SetActive(true);
    if (VirtualCamera* camera = FindShotCamera(); camera && !camera->GetIsEnabled())
    {
        camera->SetEnabled(true);
        Stadium::Instance()->HideSideScreenCam();
    }
}

void TimelineSignals::OnFrame()
{
    constexpr float InTheAirMetres = 1;

    const Director&   director = *GetComponent<Director>();
    const GameObject* coin     = director.GetBound("coin");
    AxisRotator*      spinner  = coin ? coin->GetBelow<AxisRotator>() : nullptr;
    if (!spinner)
        return;

    spinner->SetEnabled(director.GetIsPaused() && spinner->GetTransform().GetPosition().y > InTheAirMetres);
    if (!spinner->GetIsEnabled())
        spinner->GetTransform().SetLocalRotation(NoRotation);
}
