#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "engine/scenes/GameObject.h"
#include "ui/widgets/FTUEInstructionPanel.h"

#include <string_view>

class Control;

// A step of the guide for new players: darkens and blocks the screen, shows a hint, and highlights the control that the player
// should press. The part Guide of UI/Guide.
class GuideOverlay : public Component
{
    REFLECTED(GuideOverlay);

public:
    static GuideOverlay* Find() { return GameObject::FindFirst<GuideOverlay>(); }  // of the current scene

    // The player can't press the control any more, so the overlay has hidden itself, and the guide must end.
    static inline Listeners<> onGivenUp;

    // `hint` is a term of the language files.
    void Show(std::string_view hint, FTUEInstructionAnchor anchor, Control& target);
    void ShowHint(std::string_view hint, FTUEInstructionAnchor anchor);  // without a control
    void PointAt(GameObject& object);                                    // only the hand
    void StepAside();  // until the next hint: the guided tour goes on in a popup
    void Hide();       // the guided tour is over

private:
    void OnFrame() override;
    void ReleaseTarget();
    void SetOrder(int order);

    Handle<GameObject>           m_Blocker;
    Handle<GameObject>           m_Pointer;  // copied to what it points at
    Handle<FTUEInstructionPanel> m_Hint;
    Handle<Control>              m_Target;
    Handle<GameObject>           m_ShownPointer;
    float                        m_LostSeconds = 0;  // since the player could last press the target
};
