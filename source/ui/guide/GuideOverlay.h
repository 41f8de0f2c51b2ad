#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/scenes/GameObject.h"
#include "ui/widgets/FTUEInstructionPanel.h"

#include <string_view>

class Control;

// One step of first-time guidance: it dims and blocks the screen, shows a hint, and lifts the one control that the player
// should press. The part Guide of UI/Guide.
class GuideOverlay : public Component
{
    REFLECTED(GuideOverlay);

public:
    static GuideOverlay* Find() { return GameObject::FindFirst<GuideOverlay>(); }  // of the current scene

    // The hint is a term of the language files.
    void Show(std::string_view hint, FTUEInstructionAnchor anchor, Control& target);
    void ShowHint(std::string_view hint, FTUEInstructionAnchor anchor);  // alone
    void Hide();

private:
    void ReleaseTarget();

    Handle<GameObject>           m_Blocker;
    Handle<GameObject>           m_Pointer;  // the sample; a copy stands on the target
    Handle<FTUEInstructionPanel> m_Hint;
    Handle<GameObject>           m_Target;
    Handle<GameObject>           m_ShownPointer;
};
