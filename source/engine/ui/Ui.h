#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"
#include "engine/ui/Focus.h"
#include "engine/ui/PointerRouter.h"

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

class Canvas;
struct View;

// All canvases together: which lies over which, what the pointer hits, which control has the focus.
class Ui : public Service<Ui>
{
public:
    Ui();
    ~Ui();

    // What the pointer meets first at a pixel, counted from the screen's lower left corner: on a canvas, or else in the
    // scene before the main camera, where colliders and canvases are hit.
    GameObject* FindHit(Vector2 pixel);

    // As a player finds it: an object of that name, or one that shows those words, with its middle in sight and not
    // covered by anything else. Several: the uppermost. The place is where to tap it.
    struct Found
    {
        GameObject* object = nullptr;
        Vector2     pixel{ 0, 0 };
        bool        takesTaps = false;  // titles and pictures are only seen
    };
    std::optional<Found> Find(std::string_view nameOrWords);

    Focus focus;

    // Told of every control that is pressed, just before it acts: for sounds and counts.
    Listeners<Control&> onPressed;

    // For the engine's loop.
    void RunEvents();  // of pointers, keys and gamepads
    void Prepare();    // what will be drawn
    void Draw();

private:
    friend class Canvas;
    friend class PointerRouter;

    void Enter(Canvas& canvas) { m_Canvases.push_back(&canvas); }
    void Leave(Canvas& canvas);
    bool GetIsDrawnAfter(const GameObject& object, std::size_t canvas, std::size_t item) const;
    void Lay();  // out everything, and list what is seen

    GameObject* FindHitInScene(Vector2 pixel);
    void        DrawInScene(const View& view);

    // Letters, icons and words are services of their own, which only live with this one.
    struct Parts;
    std::unique_ptr<Parts> m_Parts;

    std::vector<Canvas*> m_Canvases;  // live ones
    std::vector<Canvas*> m_Sorted;    // those with an order of their own, the lowest first
    PointerRouter        m_Pointers;
};
