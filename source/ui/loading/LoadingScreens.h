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

// Clouds close over the screen before the scenes are let in, and open again.
class CloudLoadingBehaviour : public Component, public ILoadingScreen
{
    REFLECTED(CloudLoadingBehaviour);

public:
    void SetProgress(float progress) override;
    void SetTip(std::string_view) override {}  // clouds say nothing
    void Show(Loads loads, std::function<void()> done) override;
    void Hide() override;

protected:
    void OnCreate() override;

private:
    void    OnAnimEvent(const std::string& event);  // of the clouds
    Routine FollowLoads();

    Handle<Text>          m_ProgressText;
    Loads                 m_Loads;
    std::function<void()> m_Done;
};
}
