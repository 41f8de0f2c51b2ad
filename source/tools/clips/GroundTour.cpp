#include "tools/clips/GroundTour.h"

#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Routine.h"
#include "engine/ui/Text.h"
#include "match/gameplay/RainRules.h"
#include "presentation/stadium/Stadium.h"
#include "tools/clips/PictureSheet.h"
#include "tools/clips/ResourceNames.h"
#include "ui/SceneParts.h"

REFLECT(GroundTour)
{
    Base<Component>();
    FIELD(m_LabelText);
    FIELD(m_Views);
}

void GroundTour::OnStart()
{
    Show(0, false);
}

void GroundTour::Show(int step, bool isNight)
{
    const std::vector<std::string> grounds = FindGrounds();
    const int                      count   = static_cast<int>(grounds.size());
    if (count == 0 || m_Views.empty())
        return;
    Leave();
    m_Ground  = (m_Ground + step + count) % count;
    m_IsNight = isNight;
    m_Shown   = grounds[static_cast<std::size_t>(m_Ground)] + (isNight ? "_Night" : "_Day");
    Scenes::Get().LoadOnTop(m_Shown);
    SetShown(m_Views.front(), true);
    m_LabelText.Get()->SetPlainText(m_Shown + "   Arrows choose another; Enter takes a picture of each.");
}

void GroundTour::Leave()
{
    if (!m_Shown.empty())
        Scenes::Get().Unload(std::exchange(m_Shown, {}));
    SetShown(m_Views.front(), false);
}

void GroundTour::OnFrame()
{
    const Input& input = Input::Get();
    if (!m_IsOnTour && (input.GetWentDown(Key::Right) || input.GetWentDown(Key::Left)))
        Show(input.GetWentDown(Key::Right) ? 1 : -1, m_IsNight);
    if (!m_IsOnTour && (input.GetWentDown(Key::Up) || input.GetWentDown(Key::Down)))
        Show(0, input.GetWentDown(Key::Up));

    if (m_IsOnTour)
        Renderer::Get().skipsScreen = false;  // scripts usually skip drawing
    m_Words += Input::Get().GetTypedText();
    if (Input::Get().GetWentDown(Key::Enter) && !m_IsOnTour)
        StartRoutine(Tour());
}

// A row for each ground and view, a column for each time and weather.
Routine GroundTour::Tour()
{
    m_IsOnTour = true;
    Leave();
    if (!GameDataReader::Instance().LoadData())
        Log::Error("Without the tables it rains from a blue sky.");

    PictureSheet sheet(4);
    for (const std::string& ground : FindGrounds())
    {
        if (ground.find(m_Words) == std::string::npos)
            continue;
        std::vector<std::vector<ImageData>> columns;
        for (const Weather weather : { Weather::Clear, Weather::Rain })
            for (const char* time : { "_Day", "_Night" })
            {
                Routine visit = Visit(ground + time, weather, columns.emplace_back());
                co_await std::move(visit);
            }
        for (std::size_t view = 0; view < columns.front().size(); ++view)
            for (const std::vector<ImageData>& column : columns)
                sheet.Add(column[view]);
    }
    if (sheet.GetRows() == 0)
        Log::Error("No ground has \"" + m_Words + "\" in its name.");
    else if (!sheet.Write("grounds.png"))
        Log::Error("grounds.png can't be written here.");
    m_LabelText.Get()->SetPlainText("Done");
}

Routine GroundTour::Visit(std::string scene, Weather weather, std::vector<ImageData>& pictures)
{
    constexpr float SecondsToSettle = 0.3f;  // for people to take up their poses, and for rain to fill the picture

    const std::shared_ptr<SceneLoad> load = Scenes::Get().LoadOnTop(scene);
    while (!load->GetIsDone())
        co_await NextPass();
    m_LabelText.Get()->SetPlainText(scene);
    if (Stadium* stadium = GameObject::FindFirst<Stadium>())
        stadium->ShowWeather(weather);

    for (const Handle<GameObject>& view : m_Views)
    {
        SetShown(view, true);
        co_await Seconds(SecondsToSettle);
        co_await EndOfFrame();
        pictures.push_back(Device::Get().ReadPicture());
        SetShown(view, false);
        if (m_Words.empty())
            break;
    }
    Scenes::Get().Unload(scene);
}
