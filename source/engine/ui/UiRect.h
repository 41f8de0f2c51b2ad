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

// The room that an object takes on its canvas, within its parent's. Whatever its place follows from, asking always gives
// the right answer, also in the call that changed something. x points right, y up.
//
// Without a size of its own, and not stretched between two edges, it is as large as its content: a text, picture or
// layout group. Layout files describe it as people see it, in canvas units from the parent's edges:
//     left 96  top 40  width 400  height 88     both edges: it grows with the parent; none: it stands in the middle
class UiRect final : public Component
{
public:
    static UiRect& Of(GameObject& object);  // added if it is missing

    // Where its edges hang in the parent: (0, 0) is the parent's lower left corner, (1, 1) the upper right.
    Vector2 GetAnchorMin() const;
    Vector2 GetAnchorMax() const;
    void    SetAnchors(Vector2 min, Vector2 max);
    void    FillParent();

    // The point of the rect, as parts of its size, that its position names and around which it turns and grows.
    Vector2 GetPivot() const;
    void    SetPivot(Vector2 pivot);

    // Of the pivot from its place between the anchors.
    Vector2 GetPosition();
    void    SetPosition(Vector2 position);

    Vector2 GetSize();
    void    SetSize(Vector2 size);  // with these anchors; what a layout group decides stays the group's

    // What the size has beyond the room between the anchors.
    Vector2 GetSizeDelta() const;
    void    SetSizeDelta(Vector2 delta);
    // Of its corners from the anchors.
    Vector2 GetOffsetMin();
    Vector2 GetOffsetMax();
    void    SetOffsets(Vector2 min, Vector2 max);

    Rectangle GetRectangle();  // around the pivot, from the lower left corner
    Vector3   GetCenterInWorld();

    // In a layout group: its share of the room that the others leave, and whether the group overlooks it.
    void SetGrow(float share) { m_Grow = share; }
    void SetIsFree(bool isFree) { m_IsFree = isFree; }

    // How controls show their state, on what is drawn here and below; the objects stay where they are.
    void SetSunk(float depth, float brightness);  // pressed
    void SetFade(float opacity) { m_Fade = opacity; }

    // The size it would like in a group that offers this width.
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

    void    Update();                       // from the canvas down to here
    void    Resolve(const UiRect* parent);  // here, below a parent that is right
    Vector2 MeasureContent(float width);
    Vector2 FillIn(Vector2 size, float width);  // what has no size of its own

    Vector2 m_AnchorMin{ 0.5f, 0.5f };
    Vector2 m_AnchorMax{ 0.5f, 0.5f };
    Vector2 m_Pivot{ 0.5f, 0.5f };
    Vector2 m_Position{ 0, 0 };
    Vector2 m_SizeDelta{ 0, 0 };
    Vector2 m_WrittenPosition{ 0, 0 };  // to the transform; another one there means that code has moved the object
    float   m_LeastWidth = 0;           // when its content decides
    float   m_Aspect     = 0;           // width by height, for whichever of them is missing
    float   m_Grow       = 0;
    bool    m_IsFree     = false;

    // Said by layout files, until first needed.
    std::optional<float> m_Left, m_Right, m_Top, m_Bottom, m_Width, m_Height, m_X, m_Y;

    Vector2   m_Size{ 0, 0 };
    bool      m_IsArranged = false;  // by the group above it
    Rectangle m_Arranged;            // from the parent's top left corner, y down

    float m_SunkDepth  = 0;
    float m_Brightness = 1;
    float m_Fade       = 1;

    // The live ones of this object; each enters itself.
    std::vector<Graphic*> m_Graphics;
    Canvas*               m_Canvas  = nullptr;
    LayoutGroup*          m_Group   = nullptr;
    Mask*                 m_Mask    = nullptr;
    OpacityGroup*         m_Opacity = nullptr;
};
