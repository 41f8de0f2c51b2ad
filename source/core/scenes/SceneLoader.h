#pragma once

#include "core/defines/SceneDefines.h"
#include "core/singletons/Manager.h"
#include "engine/scenes/Scenes.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Orvel::UI
{
// Each has a scene file of the same name in content/UI/LoadingScreens/.
enum class LoadingScreenType {
    Default,  // a rolling ball
    Clouds,   // they close over the old scene and open over the new one
};

// Covers the screen while scenes load.
class ILoadingScreen
{
public:
    using Loads = std::vector<std::shared_ptr<SceneLoad>>;

    virtual ~ILoadingScreen() = default;

    virtual void SetProgress(float progress)                   = 0;  // up to 0.9 while the scenes are read
    virtual void SetTip(std::string_view tip)                  = 0;
    virtual void Show(Loads loads, std::function<void()> done) = 0;  // starts the scenes when they are ready, then calls `done`
    virtual void Hide()                                        = 0;
};

// Loads scenes behind a loading screen. The first one becomes the active scene.
class SceneLoader : public Manager<SceneLoader>
{
    REFLECTED(SceneLoader);

public:
    void LoadScene(std::string_view scene, LoadingScreenType screen, bool isOnTop = false);
    void LoadScene(Defines::SceneID scene, LoadingScreenType screen, bool isOnTop = false)
    {
        LoadScene(Defines::GetSceneName(scene), screen, isOnTop);
    }
    void MultiSceneLoad(LoadingScreenType screen, const std::vector<std::string>& scenes);

protected:
    void OnCreate() override;

private:
    void Show(LoadingScreenType type, ILoadingScreen::Loads loads, std::string activeScene);

    Handle<ILoadingScreen> defaultLoadingScreen;
    Handle<ILoadingScreen> cloudScreenLoader;
};
}
