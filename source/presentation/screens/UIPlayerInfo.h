#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class CaptionView;
class UiRect;
struct CutSceneStart;

// The caption over a cut scene: a dismissal, a new batsman, a milestone, the state of the match. Captions.h has its texts.
class UIPlayerInfo : public Component
{
    REFLECTED(UIPlayerInfo);

public:
    void DisplayInformation(const CutSceneStart& scene);
    void Hide();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Handle<CaptionView> m_Caption;
    Handle<UiRect>      m_DuckAnimation;
    float               m_DuckSeconds = 0;  // of its walk
};
