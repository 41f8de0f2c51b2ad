#include "tools/clips/GroundPostcards.h"

#include "core/defines/ManagerTypes.h"
#include "engine/Log.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/ImageData.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Routine.h"
#include "ui/SceneParts.h"
#include "user/manager/StadiumScenes.h"

REFLECT(GroundPostcards)
{
    FIELD(m_Done);
}

void GroundPostcards::OnStart()
{
    StartRoutine(TakeAll());
}

void GroundPostcards::OnFrame()
{
    Renderer::Get().skipsScreen = false;  // scripts usually skip drawing
    // All players get these pictures, so they don't depend on what this device can draw in a match.
    Renderer::Get().GetSettings().quality    = DrawingQuality::Full;
    Renderer::Get().GetSettings().resolution = 1;
}

Routine GroundPostcards::TakeAll()
{
    constexpr float SecondsToSettle = 0.05f;
    constexpr int   QualityPercent  = 85;

    for (int ground = 0; ground < static_cast<int>(StadiumTags::Stadium_ComingSoon); ++ground)
        for (const StadiumMode time : { StadiumMode::Morning, StadiumMode::Night })
        {
            const std::string scene = GetStadiumSceneName(static_cast<StadiumTags>(ground), MemoryTier::MemoryTier1, time);
            const std::shared_ptr<SceneLoad> load = Scenes::Get().LoadOnTop(scene);
            while (!load->GetIsDone())
                co_await NextPass();
            co_await Seconds(SecondsToSettle);
            co_await EndOfFrame();
            if (!WriteFile(scene + ".jpg", WriteJpeg(Device::Get().ReadPicture(), QualityPercent)))
                Log::Error(scene + ".jpg can't be written here.");
            Scenes::Get().Unload(scene);
        }
    SetShown(m_Done, true);
}
