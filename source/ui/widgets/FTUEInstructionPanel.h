#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string_view>

class Text;
class UiRect;

enum class FTUEInstructionAnchor { BottomLeft, BottomRight, BottomCenter };

// Tells a new player what to do next, from the lower edge of the screen. The part HintPanel of UI/Widgets.
class FTUEInstructionPanel : public Component
{
    REFLECTED(FTUEInstructionPanel);

public:
    void UpdateText(std::string_view term);  // of the language files

    // Comes into view there; if it is seen already, it goes first. With the face of the guide, if that is wanted.
    void UpdatePosition(FTUEInstructionAnchor anchor, bool showsGuide = true);
    void Reset();  // out of sight at once

protected:
    void OnCreate() override;

private:
    Vector2 GetHidden() const { return m_Home - Vector2(0, m_HiddenDepth); }

    Handle<Text>       m_Text;
    Handle<UiRect>     m_BgPanelTransform;  // takes a part of the edge's width
    Handle<GameObject> m_Guide;
    float              m_HiddenDepth = 420;  // how far below its place nobody sees it
    Vector2            m_Home{ 0, 0 };
};
