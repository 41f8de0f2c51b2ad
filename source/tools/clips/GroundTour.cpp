#include "tools/clips/GroundTour.h"

#include "engine/Log.h"
#include "engine/drawing/Device.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Routine.h"
#include "engine/ui/Text.h"
#include "tools/clips/PictureSheet.h"
#include "tools/clips/ResourceNames.h"

REFLECT(GroundTour)
{
    Base<Component>();
    FIELD(m_LabelText);
}

void GroundTour::OnFrame()
{
    m_Words += Input::Get().GetTypedText();
    if (Input::Get().GetWentDown(Key::Enter) && !m_IsOnTour)
        StartRoutine(Visit());
}

Routine GroundTour::Visit()
{
    constexpr float SecondsToSettle = 0.5f;  // people take up their poses

    m_IsOnTour = true;
    PictureSheet sheet(2);
    for (const std::string& ground : FindGrounds())
        for (const char* time : { "_Day", "_Night" })
        {
            if (ground.find(m_Words) == std::string::npos)
                continue;
            const std::string                scene = ground + time;
            const std::shared_ptr<SceneLoad> load  = Scenes::Get().LoadOnTop(scene);
            while (!load->GetIsDone())
                co_await NextPass();
            m_LabelText.Get()->SetPlainText(scene);
            co_await Seconds(SecondsToSettle);
            co_await EndOfFrame();
            sheet.Add(Device::Get().ReadPicture());
            Scenes::Get().Unload(scene);
        }
    if (sheet.GetRows() == 0)
        Log::Error("No ground has \"" + m_Words + "\" in its name.");
    else if (!sheet.Write("grounds.png"))
        Log::Error("grounds.png can't be written here.");
    m_LabelText.Get()->SetPlainText("Done");
}
