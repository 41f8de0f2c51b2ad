#include "tools/clips/GroundPostcards.h"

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
#include "tools/clips/ResourceNames.h"
#include "ui/SceneParts.h"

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

    for (const std::string& ground : FindGrounds())
        for (const char* time : { "_Day", "_Night" })
        {
            const std::string                scene = ground + time;
            const std::shared_ptr<SceneLoad> load  = Scenes::Get().LoadOnTop(scene);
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
