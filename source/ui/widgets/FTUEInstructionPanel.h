#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string_view>

class Text;
class UiRect;

enum class FTUEInstructionAnchor { BottomLeft, BottomRight, BottomCenter };

// Shows a hint for a new player at the lower edge of the screen. The part HintPanel of UI/Widgets.
class FTUEInstructionPanel : public Component
{
    REFLECTED(FTUEInstructionPanel);

public:
    void UpdateText(std::string_view term);  // `term` is one of the language files

    // Appears at this place; if it is already visible, it disappears first. `showsGuide` adds the face of the guide.
    void UpdatePosition(FTUEInstructionAnchor anchor, bool showsGuide = true);
    void Reset();  // hides it at once

protected:
    void OnCreate() override;

private:
    Vector2 GetHidden() const { return m_Home - Vector2(0, m_HiddenDepth); }

    Handle<Text>       m_Text;
    Handle<UiRect>     m_BgPanelTransform;  // its width is a part of the screen's
    Handle<GameObject> m_Guide;
    float              m_HiddenDepth = 420;  // how far below its place it is invisible
    Vector2            m_Home{ 0, 0 };
};
