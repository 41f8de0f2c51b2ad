/*
 * Keeps the list of active canvases, sorts it into drawing order, and uses that order for drawing,
 * hit tests and searches. Lay rebuilds m_Sorted from the root canvases; drawing walks it forwards
 * and FindHit backwards, so what is drawn last is hit first. Prepare has to run before Draw,
 * because it lays everything out and redraws the canvases whose drawings are then sent to the
 * screen. World canvases take another path: the renderer calls DrawInScene for them, and
 * FindHitInScene compares them with colliders by distance.
 */
#include "engine/ui/Ui.h"

#include "engine/Attempt.h"
#include "engine/Words.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Icons.h"
#include "engine/ui/Language.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/DistanceAtlas.h"
#include "engine/ui/text/Fonts.h"

namespace
{
bool GetIsOnScreen(Vector2 pixel)
{
    // The product is the screen's size in pixels. The far edges are excluded: at a width of 1920,
    // x = 1919.5 is on the screen and 1920 isn't.
    const Vector2 size = Canvas::GetScreenUnits() * Canvas::GetPixelsPerUnit();
    return pixel.x >= 0 && pixel.y >= 0 && pixel.x < size.x && pixel.y < size.y;
}

// True if one contains the other, because a button can be tapped through its own label.
bool GetIsOneThing(const GameObject& hit, const GameObject& wanted)
{
    if (hit.GetIsBelow(wanted))
        return true;
    // The hit may stand beside the wanted object instead of below it, such as a button's
    // background next to its label. The control above both then makes them one thing.
    const Control* control = wanted.GetInParents<Control>();
    return control && hit.GetIsBelow(control->GetGameObject());
}
}

// Members are created from top to bottom and destroyed in reverse, so the atlas exists before the
// fonts and icons and outlives them.
struct Ui::Parts
{
    DistanceAtlas atlas;
    Fonts         fonts;
    Icons         icons;
    Language      language;
    PointerWatch  pointerWatch;
};

Ui::Ui()
    : m_Parts(std::make_unique<Parts>())
{
    RegisterSprites(Resources::Get());
    Renderer::Get().drawInScene = [this](const View& view) { DrawInScene(view); };
}

Ui::~Ui()
{
    // The callback holds this object's address, so it must not outlive it.
    Renderer::Get().drawInScene = nullptr;
}

// m_Sorted keeps its pointers from one Lay to the next, so a canvas has to go from both lists, or
// drawing and hit tests would still reach it.
void Ui::Leave(Canvas& canvas)
{
    std::erase(m_Canvases, &canvas);
    std::erase(m_Sorted, &canvas);
}

void Ui::RunEvents()
{
    if (m_Pointers.GetIsBusy())
        Lay();  // so that new objects can be hit too
    m_Pointers.RunEvents();
    Attempt([this] { focus.RunKeys(); }, "What a key did to the control with the focus");
}

void Ui::Lay()
{
    std::vector<Canvas*>       found;
    // A copy, because a canvas that enters or leaves during Collect would invalidate a loop over
    // m_Canvases itself.
    const std::vector<Canvas*> canvases = m_Canvases;
    for (Canvas* canvas : canvases)
        if (canvas->GetKind() != Canvas::Kind::Picture && canvas->GetIsRoot())
            canvas->Collect(found);

    const auto getRank = [](const Canvas* canvas) {
        const Canvas& root = canvas->GetRoot();
        // As false sorts before true, canvases with an overlay as their root come after the
        // others, whatever their own order.
        return std::tuple(root.GetKind() == Canvas::Kind::Overlay, canvas->GetOrder(), &root == canvas);
    };
    std::stable_sort(found.begin(), found.end(), [&](const Canvas* a, const Canvas* b) { return getRank(a) < getRank(b); });
    m_Sorted = std::move(found);
}

GameObject* Ui::FindHit(Vector2 pixel)
{
    // Relies on the order of the last Lay. The scene is only asked if no canvas has a graphic at
    // this place.
    for (std::size_t i = m_Sorted.size(); i-- > 0;)
    {
        const Canvas&                canvas = *m_Sorted[i];
        const std::optional<Vector2> place  = canvas.GetTakesHits() ? canvas.ToCanvas(pixel) : std::nullopt;
        if (!place)
            continue;
        if (const Graphic* hit = canvas.FindHit(*place, pixel))
            return &hit->GetGameObject();
    }
    return FindHitInScene(pixel);
}

GameObject* Ui::FindHitInScene(Vector2 pixel)
{
    const Camera* camera = Camera::GetMain();
    if (!camera)
        return nullptr;
    const Ray                         ray     = camera->GetRay(pixel);
    const std::optional<Physics::Hit> touched = Physics::Get().CastRay(ray);
    GameObject*                       nearest = touched ? &touched->collider->GetGameObject() : nullptr;
    // Infinity if no collider is touched, so that a canvas at any distance can win.
    float                             closest = touched ? touched->distance : std::numeric_limits<float>::infinity();
    for (Canvas* canvas : m_Sorted)
    {
        if (canvas->GetKind() != Canvas::Kind::World || !canvas->GetTakesHits())
            continue;
        float                        distance = 0;
        const std::optional<Vector2> place    = canvas->ToCanvas(ray, distance);
        // With a collider at distance 5, a graphic at 3 wins and becomes the new limit, so a
        // canvas at 4 isn't searched any more. A canvas without a graphic at this place doesn't
        // block what is behind it.
        const Graphic*               hit      = place && distance < closest ? canvas->FindHit(*place, pixel) : nullptr;
        if (!hit)
            continue;
        closest = distance;
        nearest = &hit->GetGameObject();
    }
    return nearest;
}

std::optional<Ui::Found> Ui::Find(std::string_view nameOrWords)
{
    Lay();
    for (std::size_t i = m_Sorted.size(); i-- > 0;)
    {
        const std::vector<Canvas::Item>& items = m_Sorted[i]->m_Items;
        for (std::size_t at = items.size(); at-- > 0;)
        {
            GameObject& object = items[at].graphic->GetGameObject();
            const Text* text   = object.Get<Text>();
            if (object.GetName() != nameOrWords && !(text && GetIsSameWord(text->GetWords(), nameOrWords)))
                continue;
            const Vector2 pixel = UiRect::Of(object).GetCenterInWorld();
            if (!GetIsOnScreen(pixel))
                continue;
            const GameObject* hit = FindHit(pixel);
            if (hit && GetIsOneThing(*hit, object))
                return Found{ &object, pixel, true };
            // A graphic that takes no hits can't be what FindHit returns, so it counts as visible
            // unless the hit is drawn after it. If it is covered, the search goes on with the next
            // lower match.
            if (!items[at].graphic->GetTakesHits() && !(hit && GetIsDrawnAfter(*hit, i, at)))
                return Found{ &object, pixel, false };
        }
    }
    return std::nullopt;
}

bool Ui::GetIsDrawnAfter(const GameObject& object, std::size_t canvas, std::size_t item) const
{
    // For canvas 1 and item 4, this looks at canvas 1 from item 5 on, then at all items of canvas
    // 2 and those above it. An object without a graphic in these lists, such as a bare collider,
    // gives false.
    for (std::size_t i = canvas; i < m_Sorted.size(); ++i)
    {
        const std::vector<Canvas::Item>& items = m_Sorted[i]->m_Items;
        for (std::size_t at = i == canvas ? item + 1 : 0; at < items.size(); ++at)
            if (&items[at].graphic->GetGameObject() == &object)
                return true;
    }
    return false;
}

void Ui::DrawInScene(const View& view)
{
    for (Canvas* canvas : m_Sorted)
    {
        GameObject& object = canvas->GetGameObject();
        // Each bit of the view's layers stands for one layer: for an object on layer 3, bit 3 must
        // be set.
        if (canvas->GetKind() != Canvas::Kind::World || (view.layers >> object.GetLayer() & 1u) == 0)
            continue;
        const Matrix4 toWorld = canvas->GetMatrixToWorld();
        const Vector3 half(UiRect::Of(object).GetSize() / 2.0f, 0);
        if (view.GetIsInRange(TransformBounds(toWorld, { half, half })))
            canvas->m_Drawing.Draw(view.toScreen * toWorld);
    }
}

void Ui::Prepare()
{
    Lay();

    const DistanceAtlas& atlas      = DistanceAtlas::Get();
    // Read before anything is painted, because painting can add fields to the atlas and so raise
    // it.
    const std::uint32_t  generation = atlas.GetGeneration();
    for (Canvas* canvas : m_Canvases)
        if (canvas->m_DueTexture)
            canvas->PaintPicture();
    for (Canvas* canvas : m_Sorted)
        canvas->Redraw();
    if (generation == atlas.GetGeneration())
        return;
    // The atlas was full and has been cleared, so the texture positions of earlier canvases are wrong.
    for (Canvas* canvas : m_Sorted)
    {
        canvas->m_DrawnItems.clear();
        canvas->Redraw();
    }
}

void Ui::Draw()
{
    const Vector2 size = Canvas::GetScreenUnits();
    for (Canvas* canvas : m_Sorted)
        if (canvas->GetKind() != Canvas::Kind::World)
            canvas->m_Drawing.Draw(size.x, size.y);
    // Last, so that it lies over the canvases.
    focus.Draw(size);
}
