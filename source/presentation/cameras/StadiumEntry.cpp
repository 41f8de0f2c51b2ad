#include "presentation/cameras/StadiumEntry.h"

#include "core/defines/GameEntryPrefs.h"
#include "data/tables/PlaceTables.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/cameras/EntryGlobe.h"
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
    FIELD(m_Globe);
    METHOD(CameraAnimFinished);
}

namespace
{
// `rise` is in metres above the spiral.
void PlaceOnSpiral(Transform& camera, float part, float rise)
{
    constexpr Standpoint From{ 265, 112, 50 }, To{ 180, 48, 4 };
    constexpr Vector3    FirstSight{ 0, 14, 0 }, LastSight{ 0, 7, 10 };

    camera.SetPosition(
        GetPlaceOfStandpoint(Zero, { Lerp(From.bearing, To.bearing, part), Lerp(From.distance, To.distance, part),
                                     Lerp(From.height, To.height, part) + rise }));
    camera.LookAt(glm::mix(FirstSight, LastSight, part));
}

bool GetHasEntry()
{
    const ModeFeatures mode = GamePlayController::Instance()->GetMode().GetFeatures();
    const GameManager* game = GameManager::Instance();
    if (!game || !game->GetMatchEntry().isMatchActive || game->GetMatchEntry().isTossScreenShown || !mode.hasToss ||
        !mode.hasScenes)
        return false;
    const MatchSettings* match = game->GetMatchSettings();
    return !match || !match->skipIntro;
}
}

void StadiumEntry::OnStart()
{
    const GamePlayController* play = GamePlayController::Instance();
    if (!play)
        return;
    play->GetStages().Add(Stage::Entry, *this, [this](Resume resume) { showStadiumEntry(resume); });
    if (GetHasEntry())
        LoadGlobe();
}

// Now, because the loading screen still covers the match.
void StadiumEntry::LoadGlobe()
{
    const MatchSettings* match = GameManager::Instance()->GetMatchSettings();
    const StadiumData*   ground =
        match ? GameManager::Instance()->GetStadimData(static_cast<StadiumTags>(match->stadium)) : nullptr;
    if (!ground || !ground->place || !m_Globe)
        return;
    m_Globe.Get()->Load(*ground->place, static_cast<StadiumMode>(match->stadiumMode) == StadiumMode::Night);
    m_SecondsInSpace = EntryGlobe::SecondsInSpace;
}

void StadiumEntry::showStadiumEntry(Resume resume)
{
    ReplayCameraController* cameras = ReplayCameraController::Instance();
    if (!cameras || !GetHasEntry())
        return resume();

    m_Resume  = resume;
    m_Elapsed = 0;
    GamePlayController::Instance()->GetVisibility().Hide(*this, Sight::ForCutScenes);
    cameras->ActivateCamera(Defines::ReplayCameraType::StadiumEntryCamera);
    ShowMoment();
    SetShown(m_SkipEntry, true);
    CommentaryManager::Instance().PlayCommentaryWithCommonFolder(DefineSoundFile::GlobeSound_M);
}

void StadiumEntry::ShowMoment()
{
    constexpr float FirstRise = 130, SecondsToSink = 2.4f;

    const float above  = m_Elapsed - m_SecondsInSpace;
    const float part   = Clamp01(above / m_Seconds);
    const float toSink = m_SecondsInSpace > 0 ? 1 - Clamp01(above / SecondsToSink) : 0;
    if (VirtualCamera* camera = ReplayCameraController::Instance()->CurrentCamera())
        PlaceOnSpiral(camera->GetTransform(), Apply(Ease::InOutSine, part), FirstRise * toSink * toSink * toSink);
    if (m_SecondsInSpace > 0)
        m_Globe.Get()->Show(m_Elapsed);
}

void StadiumEntry::OnFrame()
{
    if (!m_Resume)
        return;

    const float end = m_SecondsInSpace + m_Seconds;
    m_Elapsed       = std::min(m_Elapsed + Clock::Get().GetFrameSeconds(), end);
    ShowMoment();
    if (m_Elapsed >= end || !ReplayCameraController::Instance()->CurrentCamera() ||
        (Input::Get().GetConfirmWentDown() && !UIPauseInterruptPopup::GetIsOpen()))
        CameraAnimFinished();
}

// The camera stays at the end of its flight, behind the next screens.
void StadiumEntry::CameraAnimFinished()
{
    const std::optional<Resume> resume = std::exchange(m_Resume, {});
    if (!resume)
        return;
    const float end       = m_SecondsInSpace + m_Seconds;
    const bool  isSkipped = std::exchange(m_Elapsed, end) < end;
    ShowMoment();
    SetShown(m_SkipEntry, false);
    if (isSkipped)
        CommentaryManager::Instance().StopSound();
    GamePlayController::Instance()->GetVisibility().Restore(*this);
    (*resume)();
}
