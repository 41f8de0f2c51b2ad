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

// What stands below its object is drawn and hit in tree order: later siblings lie over earlier ones, children over their
// parents. Canvases lie over each other by their order; on equal order a root canvas lies over a nested one.
// Every canvas is laid out for a screen of 1920 x 1080; other shapes get more room on one side, never less.
class Canvas final : public Component
{
public:
    enum class Kind {
        Overlay,  // over everything
        Camera,   // over the picture of the scene, below the overlays
        World,    // in the scene, with its lower left corner at its object. One unit is a metre: scale the object down
        Picture,  // in a texture, for materials to show. It costs nothing until somebody calls PaintOnto
    };

    Canvas();
    ~Canvas() override;

    Kind GetKind() const { return m_Kind; }
    void SetKind(Kind kind) { m_Kind = kind; }
    int  GetOrder() const { return m_Order; }
    void SetOrder(int order) { m_Order = order; }

    // For one below another: off, it is only a part of that one, drawn in its place in the tree.
    void SetHasOwnOrder(bool hasOwnOrder) { m_HasOwnOrder = hasOwnOrder; }

    // Off: the pointer finds nothing on it.
    bool GetTakesHits() const { return m_TakesHits; }
    void SetTakesHits(bool takesHits) { m_TakesHits = takesHits; }

    // For a picture: the texture shows it as it is at the end of this frame.
    void PaintOnto(std::shared_ptr<RenderTexture> texture) { m_DueTexture = std::move(texture); }

    // The canvas of the whole tree; this one, if no other is above it.
    const Canvas& GetRoot() const;
    bool          GetIsRoot() const { return &GetRoot() == this; }

    static float   GetPixelsPerUnit();
    static Vector2 GetScreenUnits();  // the size of the screen for overlays

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(Canvas);
    friend class Ui;
    friend class UiRect;

    // What an object hands down to those below it.
    struct Surroundings
    {
        CanvasTransform          toCanvas;  // from the pivot, y up
        float                    opacity     = 1;
        float                    brightness  = 1;
        bool                     blocksInput = true;
        std::optional<Rectangle> clip;

        bool operator==(const Surroundings&) const = default;
    };

    // One graphic in its place; toCanvas counts from the rect's top left corner, y down.
    struct Item
    {
        Graphic*     graphic = nullptr;
        ObjectId     id;
        Vector2      size{ 0, 0 };
        Surroundings around;

        bool operator==(const Item&) const = default;
    };

    // For UiRect: true if the screen decides where this canvas is.
    bool PlaceOnScreen(Vector2& size);

    // Lays out the whole tree below a root canvas and lists what is seen, for each canvas with an order of its own.
    void    Collect(std::vector<Canvas*>& found);
    void    Collect(UiRect& rect, Surroundings around, std::vector<Canvas*>& found);
    void    BeginItems();
    void    Redraw();  // if anything is different
    void    PaintPicture();
    Matrix4 GetMatrixToWorld();

    // Where on this canvas a pixel of the screen is; for one in the scene also how far from the eye.
    std::optional<Vector2> ToCanvas(Vector2 screenPixel) const;
    std::optional<Vector2> ToCanvas(const Ray& ray, float& distance);
    Graphic*               FindHit(Vector2 place, Vector2 screenPixel) const;

    Kind m_Kind        = Kind::Overlay;
    int  m_Order       = 0;
    bool m_HasOwnOrder = true;
    bool m_TakesHits   = true;

    std::vector<Item> m_Items;
    std::vector<Item> m_DrawnItems;
    Canvas2D          m_Drawing;

    std::shared_ptr<RenderTexture> m_DueTexture;
};
