/*
 * Starts scene loads on hold and passes them to a loading screen, which lets them go on. OnCreate
 * builds both screens in advance as hidden children of the loader. LoadScene and MultiSceneLoad
 * collect the loads and end in Show, which picks the screen and names the scene to activate
 * afterwards.
 */
#include "core/scenes/SceneLoader.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/Template.h"

REFLECT_ENUM(Orvel::UI::LoadingScreenType, Default, Clouds)

REFLECT(Orvel::UI::SceneLoader)
{}

namespace Orvel::UI
{
namespace
{
// The enum's name is part of the path, so a value and its file must be renamed together. Null if
// there is no such template.
ILoadingScreen* MakeScreen(LoadingScreenType type, GameObject& parent)
{
    const std::shared_ptr<Template> look = Resources::Get().Load<Template>("UI/LoadingScreens/" + ToText(type));
    if (!look)
        return nullptr;
    GameObject& screen = look->Instantiate(&parent);
    screen.SetActive(false);
    return screen.Get<ILoadingScreen>();
}
}

void SceneLoader::OnCreate()
{
    defaultLoadingScreen = MakeScreen(LoadingScreenType::Default, GetGameObject());
    cloudScreenLoader    = MakeScreen(LoadingScreenType::Clouds, GetGameObject());
}

void SceneLoader::LoadScene(std::string_view scene, LoadingScreenType screen, bool isOnTop)
{
    const std::shared_ptr<SceneLoad> load = isOnTop ? Scenes::Get().LoadOnTop(scene) : Scenes::Get().Load(scene);
    load->Hold();
    Show(screen, { load }, std::string(scene));
}

void SceneLoader::MultiSceneLoad(LoadingScreenType screen, const std::vector<std::string>& scenes)
{
    // The code below takes the first name, which an empty list doesn't have.
    if (scenes.empty())
        return Log::Error("No scene names passed.");

    ILoadingScreen::Loads loads;
    for (const std::string& scene : scenes)
    {
        // For { "A", "B" }, A is loaded with Load, B on top of it, and A becomes active.
        loads.push_back(loads.empty() ? Scenes::Get().Load(scene) : Scenes::Get().LoadOnTop(scene));
        loads.back()->Hold();
    }
    Show(screen, std::move(loads), scenes.front());
}

void SceneLoader::Show(LoadingScreenType type, ILoadingScreen::Loads loads, std::string activeScene)
{
    ILoadingScreen* screen = type == LoadingScreenType::Clouds ? cloudScreenLoader.Get() : defaultLoadingScreen.Get();
    // The callback owns the name, because it can run after this method has returned.
    if (screen)
        return screen->Show(std::move(loads), [activeScene = std::move(activeScene)] { Scenes::Get().SetActive(activeScene); });
    // If its loading screen's file is damaged, the log says so, and the scenes load without one.
    for (const std::shared_ptr<SceneLoad>& load : loads)
        load->Allow();
}
}
