#pragma once

#include "core/scenes/SceneLoader.h"

class LoadingBar;
class Text;
class UiRect;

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

class CloudLoadingBehaviour : public Component, public ILoadingScreen
{
    REFLECTED(CloudLoadingBehaviour);

public:
    void SetProgress(float progress) override;
    void SetTip(std::string_view) override {}  // clouds say nothing
    void Show(Loads loads, std::function<void()> done) override;
    void Hide() override;

private:
    Routine FollowLoads(Loads loads, std::function<void()> done);
    void    MoveClouds(float covered);
    float   GetCovered() const { return m_Covered; }

    Handle<UiRect> m_LeftClouds;  // at their places they cover the screen
    Handle<UiRect> m_RightClouds;
    Handle<Text>   m_ProgressText;
    float          m_MoveSeconds = 0.5f;
    float          m_Covered     = 0;  // 1: nothing else is seen
};
}
