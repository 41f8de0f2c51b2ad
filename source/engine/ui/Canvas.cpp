/*
 * Lays out a tree of rects, lists its graphics in drawing order, and draws or searches that list.
 * Collect walks down from a canvas and combines place, opacity, brightness and clip for each item.
 * Redraw then rebuilds the drawing if something has changed; it has to follow a Collect, which
 * renews the pointers to the graphics. FindHit reads the same list from the back. Transforms have
 * y pointing up, but positions on a canvas have y pointing down, so several steps flip y.
 */
#include "engine/ui/Canvas.h"

#include "engine/app/Window.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/PointerListeners.h"
#include "engine/ui/Ui.h"
#include "engine/ui/text/DistanceAtlas.h"

namespace
{
Vector2 GetScreenSize()
{
    // At least one pixel each way, so that the layout never gets an empty screen.
    return glm::max(Vector2(Window::Get().GetWidth(), Window::Get().GetHeight()), Vector2(1));
}

Rectangle Intersect(const Rectangle& a, const Rectangle& b)
{
    const float left = std::max(a.x, b.x);
    // Rectangles that don't meet give a size of 0: for 0 to 10 and 20 to 25, the width would be 10
    // - 20, and is raised to 0.
    const float top  = std::max(a.y, b.y);
    return { left, top, std::max(0.0f, std::min(a.x + a.width, b.x + b.width) - left),
             std::max(0.0f, std::min(a.y + a.height, b.y + b.height) - top) };
}

bool GetOverlaps(const Rectangle& a, const Rectangle& b)
{
    // Touching edges don't count: 0 to 10 and 10 to 20 don't overlap.
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

// The bounding rectangle of a rect with corners from transform * (0, 0) to transform * size.
Rectangle BoundsOf(const CanvasTransform& transform, Vector2 size)
{
    // Needs all four corners, because after a rotation or a negative scale any of them can be the
    // lowest.
    const Vector2 corners[] = { transform * Vector2(0, 0), transform * Vector2(size.x, 0), transform * Vector2(0, size.y),
                                transform * size };
    Vector2       low       = corners[0];
    Vector2       high      = corners[0];
    for (const Vector2 corner : corners)
    {
        low  = glm::min(low, corner);
        high = glm::max(high, corner);
    }
    return { low.x, low.y, high.x - low.x, high.y - low.y };
}

CanvasTransform ToParent(const Transform& transform)
{
    const Vector3    scale    = transform.GetLocalScale();
    const Quaternion rotation = transform.GetLocalRotation();
    const Vector2    position = transform.GetLocalPosition();
    if (rotation == NoRotation)
        return { { scale.x, 0 }, { 0, scale.y }, position };
    // The depth is dropped, so a rect that is turned about its x or y axis becomes narrower.
    return { rotation * Vector3(scale.x, 0, 0), rotation * Vector3(0, scale.y, 0), position };
}

bool GetPassesFilters(const GameObject& hit, Vector2 screenPixel)
{
    // Also asks the filters of all parents, up to the top of the scene tree; one refusal is
    // enough.
    for (const GameObject* object = &hit; object; object = object->GetParent())
        for (const HitFilter* filter : object->GetAll<HitFilter>())
            if (!filter->GetTakesHit(screenPixel))
                return false;
    return true;
}

UiRect& RectOf(GameObject& object)
{
    static const Type& rectType = Type::Of<UiRect>();
    for (const std::unique_ptr<Component>& component : object.GetComponents())
        if (&component->GetType() == &rectType)
            return static_cast<UiRect&>(*component);
    return UiRect::Of(object);
}
}

Canvas::Canvas()  = default;
Canvas::~Canvas() = default;

Rectangle Canvas::FindPlace(const UiRect& rect)
{
    // Positions are relative to the pivot: a rect of 100 x 40 with its pivot in the middle starts
    // at (-50, -20). Two opposite corners are enough only if the rect isn't tilted; a negative
    // scale may swap them.
    const Vector2 corner = -rect.m_Pivot * rect.m_Size;
    const Vector2 start  = rect.GetTransform().ToWorld(Vector3(corner, 0));
    const Vector2 end    = rect.GetTransform().ToWorld(Vector3(corner + rect.m_Size, 0));
    const Vector2 low = glm::min(start, end), size = glm::abs(end - start);
    return { low.x, low.y, size.x, size.y };
}

float Canvas::GetPixelsPerUnit()
{
    return 1 / Window::Get().GetUnitsPerPixel();
}

Vector2 Canvas::GetScreenUnits()
{
    return GetScreenSize() / GetPixelsPerUnit();
}

const Canvas& Canvas::GetRoot() const
{
    const Canvas* root = this;
    // Doesn't stop at the first canvas above, because the topmost one is wanted.
    for (const GameObject* object = GetGameObject().GetParent(); object; object = object->GetParent())
        if (const Canvas* above = object->Get<Canvas>())
            root = above;
    return *root;
}

void Canvas::OnEnable()
{
    UiRect::Of(GetGameObject()).m_Canvas = this;
    Ui::Get().Enter(*this);
}

void Canvas::OnDisable()
{
    // The rect may be missing by now, or may already belong to another canvas, whose entry has to
    // stay.
    UiRect* rect = GetComponent<UiRect>();
    if (rect && rect->m_Canvas == this)
        rect->m_Canvas = nullptr;
    if (Ui::GetIsRunning())
        Ui::Get().Leave(*this);
}

// One unit of the world is then one pixel of the screen, for all canvases, so positions of the pointer can be used directly.
bool Canvas::PlaceOnScreen(Vector2& size)
{
    if (m_Kind == Kind::World || m_Kind == Kind::Picture || !GetIsRoot())
        return false;
    const float   pixels = GetPixelsPerUnit();
    const Vector2 screen = GetScreenSize();
    Transform&    place  = GetTransform();
    // On a screen of 1920 x 1080 with 2 pixels per unit, the canvas is 960 x 540 units large, lies
    // at (960, 540) and has a scale of 2.
    size                 = screen / pixels;
    if (Vector2(place.GetLocalPosition()) != screen / 2.0f)
        place.SetLocalPosition({ screen / 2.0f, 0 });
    if (place.GetLocalScale() != Vector3(pixels))
        place.SetLocalScale(Vector3(pixels));
    return true;
}

void Canvas::BeginItems()
{
    m_Items.clear();
}

void Canvas::Collect(std::vector<Canvas*>& found)
{
    UiRect& rect = UiRect::Of(GetGameObject());
    // ToCanvas for rays and GetMatrixToWorld only add the height, so the origin of the transform
    // has to be the lower left corner.
    if (m_Kind == Kind::World)
        rect.SetPivot({ 0, 0 });
    rect.Resolve(nullptr);
    Surroundings around;
    // Leads from the pivot, with y up, to the upper left corner, with y down. At a size of 200 x
    // 100 and a pivot in the middle, the offset is (100, 50), and the top centre (0, 50) becomes
    // (100, 0).
    around.toCanvas = { { 1, 0 }, { 0, -1 }, { rect.m_Pivot.x * rect.m_Size.x, (1 - rect.m_Pivot.y) * rect.m_Size.y } };
    found.push_back(this);
    BeginItems();
    Collect(rect, around, found);
}

void Canvas::Collect(UiRect& rect, Surroundings around, std::vector<Canvas*>& found)
{
    if (rect.m_Opacity)
    {
        // Values add up on the way down: 0.5 inside 0.5 gives 0.25, and once input isn't blocked,
        // nothing below can block it again. `around` is a copy, so siblings aren't affected.
        around.opacity *= rect.m_Opacity->GetAlpha();
        around.blocksInput &= rect.m_Opacity->GetBlocksInput();
    }
    around.brightness *= rect.m_Brightness;
    around.opacity *= rect.m_Fade;
    // `down` still holds the direction of the y axis that points up here, so subtracting it moves
    // the rect downwards.
    around.toCanvas.offset -= around.toCanvas.down * rect.m_SunkDepth;

    const Vector2         size = rect.m_Size;
    // Flips y a second time, for graphics that draw from their upper left corner: at 100 x 40 with
    // the pivot in the middle, that corner is (-50, 20) from the pivot.
    const CanvasTransform fromCorner =
        around.toCanvas * CanvasTransform{ { 1, 0 }, { 0, -1 }, { -rect.m_Pivot.x * size.x, (1 - rect.m_Pivot.y) * size.y } };
    if (!rect.m_Graphics.empty())
    {
        Item item{ nullptr, {}, size, around };
        item.around.toCanvas = fromCorner;
        for (Graphic* graphic : rect.m_Graphics)
        {
            item.graphic = graphic;
            item.id      = graphic->GetId();
            m_Items.push_back(item);
        }
    }

    if (rect.m_Mask)
    {
        // Comes after the rect's own graphics, so the mask cuts off only what is below it. A
        // rotated mask clips to its bounding rectangle.
        const Rectangle room = BoundsOf(fromCorner, size);
        around.clip          = around.clip ? Intersect(*around.clip, room) : room;
    }
    if (rect.m_Group)
        rect.m_Group->Arrange(size);

    const GameObject& object = rect.GetGameObject();
    for (std::size_t i = 0; i < object.GetChildCount(); ++i)
    {
        GameObject* child = object.GetChild(i);
        if (!child->GetIsActive())
            continue;
        UiRect& below = RectOf(*child);
        below.Resolve(&rect);
        Surroundings inside = around;
        inside.toCanvas     = around.toCanvas * ToParent(child->GetTransform());

        // In the scene, a canvas is drawn as one object, without separate canvases below it.
        const bool isInScene = m_Kind == Kind::World || m_Kind == Kind::Picture;
        // A nested canvas gets its own list, but its items still use the coordinates and
        // surroundings handed down from above. Without its own order, or while disabled, its
        // graphics join the current list.
        Canvas*    nested    = below.m_Canvas && below.m_Canvas->m_HasOwnOrder && !isInScene ? below.m_Canvas : nullptr;
        if (nested)
        {
            nested->BeginItems();
            found.push_back(nested);
        }
        (nested ? nested : this)->Collect(below, inside, found);
    }
}

void Canvas::Redraw()
{
    const bool isSame = m_Items == m_DrawnItems && std::none_of(m_Items.begin(), m_Items.end(),
                                                                [](const Item& item) { return item.graphic->m_IsChanged; });
    if (isSame)
        return;

    m_Drawing.Clear();
    for (const Item& item : m_Items)
    {
        // Also reset for graphics that are skipped below, because a hidden one would otherwise
        // force a redraw each time.
        item.graphic->m_IsChanged  = false;
        const Surroundings& around = item.around;
        if (around.opacity <= 0 || (around.clip && !GetOverlaps(*around.clip, BoundsOf(around.toCanvas, item.size))))
            continue;
        m_Drawing.SetTransform(around.toCanvas);
        m_Drawing.SetOpacity(around.opacity);
        m_Drawing.SetBrightness(around.brightness);
        m_Drawing.SetIsGrey(item.graphic->GetIsGrey());
        m_Drawing.SetClip(around.clip);
        item.graphic->Draw(m_Drawing, item.size);
    }
    m_DrawnItems = m_Items;
}

void Canvas::PaintPicture()
{
    std::vector<Canvas*> found;
    Collect(found);

    // The atlas may have been full and cleared since the last time, or during this call.
    const std::uint32_t generation = DistanceAtlas::Get().GetGeneration();
    m_DrawnItems.clear();
    Redraw();
    // If the atlas was cleared while drawing, graphics drawn before that refer to its old content,
    // so all are drawn again.
    if (generation != DistanceAtlas::Get().GetGeneration())
    {
        m_DrawnItems.clear();
        Redraw();
    }
    const Vector2 size = UiRect::Of(GetGameObject()).GetSize();
    // Takes the texture out, so one request paints once. It must be set before this is called.
    std::exchange(m_DueTexture, nullptr)->Paint([&] { m_Drawing.Draw(size.x, size.y); });
}

std::optional<Vector2> Canvas::ToCanvas(Vector2 screenPixel) const
{
    if (m_Kind == Kind::World)
        return std::nullopt;
    // Flips y: on a screen 1080 pixels high with 2 pixels per unit, the pixel (200, 1080) becomes
    // (100, 0).
    return Vector2(screenPixel.x, GetScreenSize().y - screenPixel.y) / GetPixelsPerUnit();
}

// Converts positions on this canvas, where y points down.
Matrix4 Canvas::GetMatrixToWorld()
{
    const Vector2 size = UiRect::Of(GetGameObject()).m_Size;
    return GetTransform().GetMatrix() * glm::scale(glm::translate(Matrix4(1), { 0, size.y, 0 }), { 1, -1, 1 });
}

std::optional<Vector2> Canvas::ToCanvas(const Ray& ray, float& distance)
{
    const Vector3 origin    = GetTransform().ToLocal(ray.origin);
    const Vector3 direction = GetTransform().ToLocal(ray.origin + ray.direction) - origin;
    // The canvas is the plane z = 0. A ray along it never meets it, and a positive quotient means
    // that it lies behind the ray. An origin at z = -5 with direction z = 1 gives a distance of 5,
    // counted in lengths of the ray's direction.
    if (direction.z == 0 || origin.z / direction.z > 0)
        return std::nullopt;
    distance            = -origin.z / direction.z;
    const Vector3 place = origin + direction * distance;
    return Vector2(place.x, UiRect::Of(GetGameObject()).GetSize().y - place.y);
}

Graphic* Canvas::FindHit(Vector2 place, Vector2 screenPixel) const
{
    // From the back, because what is drawn last lies on top.
    for (std::size_t i = m_Items.size(); i-- > 0;)
    {
        // The id has to be checked before the graphic is used, because its pointer may no longer
        // be valid.
        const Item&            item = m_Items[i];
        const CanvasTransform& to   = item.around.toCanvas;
        // The list is from the last layout, so objects may have been destroyed.
        if (!item.around.blocksInput || !item.id.GetIsAlive() || !item.graphic->GetTakesHits() ||
            !item.graphic->GetIsActiveAndEnabled() || (item.around.clip && !item.around.clip->GetContains(place)))
            continue;

        // Inverts the transform; an area of 0, as from a scale of 0, has no inverse. With right
        // (2, 0), down (0, 2) and offset (10, 10), the place (30, 14) becomes the local (10, 2).
        const float area = to.right.x * to.down.y - to.right.y * to.down.x;
        if (area == 0)
            continue;
        const Vector2 from = place - to.offset;
        const Vector2 local{ (from.x * to.down.y - from.y * to.down.x) / area,
                             (from.y * to.right.x - from.x * to.right.y) / area };
        if (Rectangle{ 0, 0, item.size.x, item.size.y }.GetContains(local) && item.graphic->GetIsHit(local, item.size) &&
            GetPassesFilters(item.graphic->GetGameObject(), screenPixel))
            return item.graphic;
    }
    return nullptr;
}

REFLECT_ENUM(Canvas::Kind, Overlay, Camera, World, Picture)

REFLECT(Canvas)
{
    FIELD(m_Kind);
    FIELD(m_Order);
    FIELD(m_HasOwnOrder);
    FIELD(m_TakesHits);
    FIELD(m_IsAside);
    FIELD(m_TakesArrows);
}
