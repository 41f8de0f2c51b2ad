#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <optional>
#include <vector>

class Canvas;
class Graphic;
class LayoutGroup;
class Mask;
class OpacityGroup;

// The area of an object on its canvas, within that of its parent. The functions always return current values, even in the call
// that has changed something. x points right, y up.
//
// Without its own size, and if it isn't stretched between two edges, it is as large as its content: a text, picture or layout
// group. Layout files use canvas units from the parent's edges:
//
//     left 96  top 40  width 400  height 88     both edges: it grows with the parent; none: it stands in the middle
class UiRect final : public Component
{
public:
    static UiRect& Of(GameObject& object);  // added if it is missing

    // The points of the parent to which its edges are attached: (0, 0) is the parent's lower left corner, (1, 1) the upper
    // right.
    Vector2 GetAnchorMin() const;
    Vector2 GetAnchorMax() const;
    void    SetAnchors(Vector2 min, Vector2 max);
    void    FillParent();

    // The point of the rect, in parts of its size, that its position refers to, and around which it turns and grows.
    Vector2 GetPivot() const;
    void    SetPivot(Vector2 pivot);

    // Of the pivot, relative to its place between the anchors.
    Vector2 GetPosition();
    void    SetPosition(Vector2 position);

    Vector2 GetSize();
    void    SetSize(Vector2 size);                                // keeps the anchors; sizes set by a layout group don't change
    void    SetSizeDelta(Vector2 delta);                          // the size minus the distance of the anchors
    void    SetLeastWidth(float width) { m_LeastWidth = width; }  // if the content decides the width

    // The corners relative to the anchors.
    Vector2 GetOffsetMin();
    Vector2 GetOffsetMax();
    void    SetOffsets(Vector2 min, Vector2 max);

    Rectangle GetRectangle();  // relative to the pivot, from the lower left corner
    Vector3   GetCenterInWorld();

    // For layout groups: its part of the remaining space, and whether the group ignores it.
    void SetGrow(float share) { m_Grow = share; }
    void SetIsFree(bool isFree) { m_IsFree = isFree; }

    // How controls show their state on everything here and below, without moving the objects.
    void SetSunk(float depth, float brightness);  // pressed
    void SetFade(float opacity) { m_Fade = opacity; }

    // The preferred size in a group of this width.
    Vector2 Measure(float width);

    UiRect* GetParent() const;

private:
    REFLECTED(UiRect);
    friend class Canvas;
    friend class Graphic;
    friend class GridLayout;
    friend class LayoutGroup;
    friend class Mask;
    friend class OpacityGroup;
    friend class StackLayout;

    void TakeAuthored();

    void    Update();                       // from the canvas down to this rect
    void    Resolve(const UiRect* parent);  // only this rect; the parent must be current
    Vector2 MeasureContent(float width);
    Vector2 FillIn(Vector2 size, float width);  // replaces missing sizes with those of the content

    Vector2 m_AnchorMin{ 0.5f, 0.5f };
    Vector2 m_AnchorMax{ 0.5f, 0.5f };
    Vector2 m_Pivot{ 0.5f, 0.5f };
    Vector2 m_Position{ 0, 0 };
    Vector2 m_SizeDelta{ 0, 0 };
    Vector2 m_WrittenPosition{ 0, 0 };  // the last position written to the transform; if it differs, code has moved the object
    float   m_LeastWidth = 0;           // if the content decides the width
    float   m_Aspect     = 0;           // width divided by height, if one of them is missing
    float   m_Grow       = 0;
    bool    m_IsFree     = false;

    // From layout files, until they are first used.
    std::optional<float> m_Left, m_Right, m_Top, m_Bottom, m_Width, m_Height, m_X, m_Y;

    Vector2   m_Size{ 0, 0 };
    bool      m_IsArranged = false;  // by the group above it
    Rectangle m_Arranged;            // from the parent's top left corner, y down

    float m_SunkDepth  = 0;
    float m_Brightness = 1;
    float m_Fade       = 1;

    // The active graphics of this object, which register themselves.
    std::vector<Graphic*> m_Graphics;
    Canvas*               m_Canvas  = nullptr;
    LayoutGroup*          m_Group   = nullptr;
    Mask*                 m_Mask    = nullptr;
    OpacityGroup*         m_Opacity = nullptr;
};
