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

// Manages all canvases: their order, what the pointer hits, and which control has the focus.
class Ui : public Service<Ui>
{
public:
    Ui();
    ~Ui();

    // The first object below a pixel, counted from the screen's lower left corner: on a canvas, otherwise in the main camera's
    // scene, where colliders and canvases can be hit.
    GameObject* FindHit(Vector2 pixel);

    // Finds an object as a player would: by name or by its words, if its middle is visible and not covered. If there are
    // several, it is the topmost one. `place` is where to tap it.
    struct Found
    {
        GameObject* object = nullptr;
        Vector2     pixel{ 0, 0 };
        bool        takesTaps = false;  // false for titles and pictures
    };
    std::optional<Found> Find(std::string_view nameOrWords);

    Focus focus;

    // Called for every control that is pressed, just before it acts; for sounds and statistics.
    Listeners<Control&> onPressed;

    // For the engine's loop.
    void RunEvents();  // of pointers, keys and gamepads
    void Prepare();    // for drawing
    void Draw();

private:
    friend class Canvas;
    friend class PointerRouter;

    void Enter(Canvas& canvas) { m_Canvases.push_back(&canvas); }
    void Leave(Canvas& canvas);
    bool GetIsDrawnAfter(const GameObject& object, std::size_t canvas, std::size_t item) const;
    void Lay();  // lays everything out, and lists what is visible

    GameObject* FindHitInScene(Vector2 pixel);
    void        DrawInScene(const View& view);

    // Letters, icons and texts are separate services that exist as long as this one.
    struct Parts;
    std::unique_ptr<Parts> m_Parts;

    std::vector<Canvas*> m_Canvases;  // the active ones
    std::vector<Canvas*> m_Sorted;    // those with their own order, the lowest first
    PointerRouter        m_Pointers;
};
