#pragma once

#include "engine/Handle.h"
#include "engine/drawing/Canvas2D.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <optional>
#include <vector>

class Graphic;
class RenderTexture;
class UiRect;

// Objects below it are drawn and hit in tree order: later siblings are above earlier ones, children above their parents.
// Canvases have an order; if it is equal, a root canvas is above a nested one. Layouts are made for a screen of 1920 x 1080;
// other screens only get more space on one side, never less.
class Canvas final : public Component
{
public:
    enum class Kind {
        Overlay,  // above everything
        Camera,   // above the picture of the scene, and below the overlays
        World,    // in the scene, with its lower left corner at its object; one unit is a metre, so scale the object down
        Picture,  // in a texture for materials; it costs nothing until PaintOnto is called
    };

    Canvas();
    ~Canvas() override;

    Kind GetKind() const { return m_Kind; }
    void SetKind(Kind kind) { m_Kind = kind; }
    int  GetOrder() const { return m_Order; }
    void SetOrder(int order) { m_Order = order; }

    // For a canvas below another one. If false, it is drawn as a part of that one, in tree order.
    void SetHasOwnOrder(bool hasOwnOrder) { m_HasOwnOrder = hasOwnOrder; }

    // If false, the pointer ignores it.
    bool GetTakesHits() const { return m_TakesHits; }
    void SetTakesHits(bool takesHits) { m_TakesHits = takesHits; }

    // If true, the focus goes to its controls only where keys or a screen take it, never as the first ones in sight or by a tap. A
    // field is pressed before it takes letters, and only keeps the focus while the player writes.
    bool GetIsAside() const { return m_IsAside; }
    void SetIsAside(bool isAside) { m_IsAside = isAside; }

    // If false, arrows and sticks never get to its controls. For what stands around play: a player who is still steering when the
    // ball is dead must not press it next. Tab does.
    bool GetTakesArrows() const { return m_TakesArrows; }
    void SetTakesArrows(bool takesArrows) { m_TakesArrows = takesArrows; }

    // For Kind::Picture: paints the canvas into the texture at the end of this frame.
    void PaintOnto(std::shared_ptr<RenderTexture> texture) { m_DueTexture = std::move(texture); }

    // The canvas of the whole tree; this one if there is none above it.
    const Canvas& GetRoot() const;
    bool          GetIsRoot() const { return &GetRoot() == this; }

    // Where the last layout has put a rect, in screen pixels from the lower left corner: there the player sees it, and hits it. Use
    // it to look at many rects, because each question to a rect itself arranges the whole list around it again.
    static Rectangle FindPlace(const UiRect& rect);

    static float   GetPixelsPerUnit();
    static Vector2 GetScreenUnits();  // the size of the screen for overlays

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(Canvas);
    friend class Ui;
    friend class UiRect;

    // Values that an object passes on to those below it.
    struct Surroundings
    {
        CanvasTransform          toCanvas;  // from the pivot, y up
        float                    opacity     = 1;
        float                    brightness  = 1;
        bool                     blocksInput = true;
        std::optional<Rectangle> clip;

        bool operator==(const Surroundings&) const = default;
    };

    // A graphic with its place. toCanvas counts from the rect's top left corner, with y down.
    struct Item
    {
        Graphic*     graphic = nullptr;
        ObjectId     id;
        Vector2      size{ 0, 0 };
        Surroundings around;

        bool operator==(const Item&) const = default;
    };

    // For UiRect: true if the canvas's place depends on the screen.
    bool PlaceOnScreen(Vector2& size);

    // Lays out the tree below a root canvas, and lists the visible graphics for each canvas with its own order.
    void    Collect(std::vector<Canvas*>& found);
    void    Collect(UiRect& rect, Surroundings around, std::vector<Canvas*>& found);
    void    BeginItems();
    void    Redraw();  // if anything has changed
    void    PaintPicture();
    Matrix4 GetMatrixToWorld();

    // The position of a screen pixel on this canvas; for a canvas in the scene also its distance from the camera.
    std::optional<Vector2> ToCanvas(Vector2 screenPixel) const;
    std::optional<Vector2> ToCanvas(const Ray& ray, float& distance);
    Graphic*               FindHit(Vector2 place, Vector2 screenPixel) const;

    Kind m_Kind        = Kind::Overlay;
    int  m_Order       = 0;
    bool m_HasOwnOrder = true;
    bool m_TakesHits   = true;
    bool m_IsAside     = false;
    bool m_TakesArrows = true;

    std::vector<Item> m_Items;
    std::vector<Item> m_DrawnItems;
    Canvas2D          m_Drawing;

    std::shared_ptr<RenderTexture> m_DueTexture;
};
