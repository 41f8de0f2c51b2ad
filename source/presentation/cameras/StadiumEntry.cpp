#include "presentation/cameras/StadiumEntry.h"

#include "core/defines/GameEntryPrefs.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/cameras/Framing.h"
#include "presentation/cameras/ReplayCameraController.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/commentary/DefineSoundFile.h"
#include "presentation/screens/UIPauseInterruptPopup.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(StadiumEntry)
{
    FIELD(m_Seconds);
    FIELD(m_SkipEntry);
    METHOD(CameraAnimFinished);
}

namespace
{
void PlaceOnSpiral(Transform& camera, float part)
{
    constexpr Standpoint From{ 265, 112, 50 }, To{ 180, 48, 4 };
    constexpr Vector3    FirstSight{ 0, 14, 0 }, LastSight{ 0, 7, 10 };

    camera.SetPosition(
        GetPlaceOfStandpoint(Zero, { Lerp(From.bearing, To.bearing, part), Lerp(From.distance, To.distance, part),
                                     Lerp(From.height, To.height, part) }));
    camera.LookAt(glm::mix(FirstSight, LastSight, part));
}
}

void StadiumEntry::OnStart()
{
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetStages().Add(Stage::Entry, *this, [this](Resume resume) { showStadiumEntry(resume); });
}

void StadiumEntry::showStadiumEntry(Resume resume)
{
    const GamePlayController& play    = *GamePlayController::Instance();
    const GameManager*        game    = GameManager::Instance();
    ReplayCameraController*   cameras = ReplayCameraController::Instance();
    const ModeFeatures        mode    = play.GetMode().GetFeatures();
    if (!cameras || !game || !game->GetMatchEntry().isMatchActive || game->GetMatchEntry().isTossScreenShown || !mode.hasToss ||
        !mode.hasScenes)
        return resume();
    if (const MatchSettings* match = game->GetMatchSettings(); match && match->skipIntro)
        return resume();

    m_Resume = resume;
    m_Part   = 0;
    play.GetVisibility().Hide(*this, Sight::ForCutScenes);
    cameras->ActivateCamera(Defines::ReplayCameraType::StadiumEntryCamera);
    PlaceOnSpiral(cameras->CurrentCamera()->GetTransform(), 0);
    SetShown(m_SkipEntry, true);
    CommentaryManager::Instance().PlayCommentaryWithCommonFolder(DefineSoundFile::GlobeSound_M);
}

void StadiumEntry::OnFrame()
{
    VirtualCamera* camera = m_Resume ? ReplayCameraController::Instance()->CurrentCamera() : nullptr;
    if (!camera)
        return CameraAnimFinished();

    m_Part = Clamp01(m_Part + Clock::Get().GetFrameSeconds() / m_Seconds);
    PlaceOnSpiral(camera->GetTransform(), Apply(Ease::InOutSine, m_Part));
    if (m_Part >= 1 || (Input::Get().GetConfirmWentDown() && !UIPauseInterruptPopup::GetIsOpen()))
        CameraAnimFinished();
}

// The camera stays at the end of its flight, behind the next screens.
void StadiumEntry::CameraAnimFinished()
{
    const std::optional<Resume> resume = std::exchange(m_Resume, {});
    if (!resume)
        return;
    if (VirtualCamera* camera = ReplayCameraController::Instance()->CurrentCamera())
        PlaceOnSpiral(camera->GetTransform(), 1);
    SetShown(m_SkipEntry, false);
    if (m_Part < 1)
        CommentaryManager::Instance().StopSound();
    GamePlayController::Instance()->GetVisibility().Restore(*this);
    (*resume)();
}
