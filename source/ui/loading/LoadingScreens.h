#pragma once

#include "core/scenes/SceneLoader.h"

class LoadingBar;
class Text;

namespace Orvel::UI
{
class DefaultLoadingBehaviour : public Component, public ILoadingScreen
{
    REFLECTED(DefaultLoadingBehaviour);

public:
    void SetProgress(float progress) override;
    void SetTip(std::string_view tip) override;
    void Show(Loads loads, std::function<void()> done) override;
    void Hide() override;

private:
    Routine FollowLoads(Loads loads, std::function<void()> done);

    Handle<LoadingBar> m_ProgressFill;
    Handle<Text>       m_LoadingText;
    Handle<Text>       m_Tip;
};

// Clouds cover the screen before the scenes are activated, and then open again.
class CloudLoadingBehaviour : public Component, public ILoadingScreen
{
    REFLECTED(CloudLoadingBehaviour);

public:
    void SetProgress(float progress) override;
    void SetTip(std::string_view) override {}  // this screen has no text
    void Show(Loads loads, std::function<void()> done) override;
    void Hide() override;

protected:
    void OnCreate() override;

private:
    void    OnAnimEvent(const std::string& event);  // called by the clips of the clouds
    Routine FollowLoads();

    Handle<Text>          m_ProgressText;
    Loads                 m_Loads;
    std::function<void()> m_Done;
};
}
