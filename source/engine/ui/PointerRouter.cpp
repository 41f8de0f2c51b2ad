/*
 * Turns the input of each frame into calls on listening components. RunEvents first tells
 * PointerWatch where the player acts, then handles hovering and scrolling, and then takes each
 * touch through Begin, Move and End. A Press lives in m_Presses from the start of a touch to its
 * end and remembers the objects chosen at the start, so later events reach them wherever the
 * pointer is. Handlers may destroy objects or run another frame, hence the handles and the
 * repeated searches.
 */
#include "engine/ui/PointerRouter.h"

#include "engine/Attempt.h"
#include "engine/input/Input.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Ui.h"

namespace
{
// In canvas units. Smaller movements aren't a drag, because fingers always move a little. On a phone, a thumb that taps a button
// in a list, or a card in a row, slips by more than a millimetre.
constexpr float DragDistance = 14;
constexpr float SlipDistance = 24;

// Disabled listeners don't count, so the event goes on to an ancestor. The interfaces aren't
// derived from Component, which is why the cast goes across; whatever implements one must be a
// component.
template <class Listener>
bool GetListens(const GameObject& object)
{
    const std::vector<Listener*> listeners = object.GetAll<Listener>();
    return std::any_of(listeners.begin(), listeners.end(), [](const Listener* listener) {
        return dynamic_cast<const Component&>(*listener).GetIsActiveAndEnabled();
    });
}

template <class Listener>
GameObject* FindListener(GameObject* object)
{
    while (object && !GetListens<Listener>(*object))
        object = object->GetParent();
    return object;
}

// Handlers may destroy any object, so each listener is searched again.
template <class Listener>
void Tell(const Handle<GameObject>& object, void (Listener::*handler)(const PointerEvent&), const PointerEvent& event)
{
    // Callers may pass an empty handle, for example when nothing listens.
    if (!object)
        return;
    const std::string&             name = object.Get()->GetName();
    std::vector<Handle<Component>> listeners;
    for (Listener* listener : object.Get()->GetAll<Listener>())
        listeners.emplace_back(&dynamic_cast<Component&>(*listener));
    // An earlier handler may have destroyed or disabled this listener, so that is checked just
    // before its call.
    for (const Handle<Component>& component : listeners)
        if (component && component.Get()->GetIsActiveAndEnabled())
            Attempt([&] { (dynamic_cast<Listener&>(*component.Get()).*handler)(event); },
                    [&name] { return "A pointer's event on \"" + name + "\""; });
}
}

bool PointerRouter::GetIsBusy() const
{
    // A movement counts only until RunEvents has stored the new position; touches and scrolling
    // count for as long as Input reports them.
    const Input& input = Input::Get();
    return !input.GetTouches().empty() || input.GetPointer().position != m_LastPosition ||
           input.GetScrolledLines() != Vector2(0);
}

void PointerRouter::RunEvents()
{
    const Input& input = Input::Get();
    // Must come before m_LastPosition is updated, because FindLatestPlace compares with it to see
    // whether the mouse has moved, and before Begin, which asks PointerWatch about surprises.
    PointerWatch::Get().Follow(FindLatestPlace());
    PointerEvent event;
    event.position = input.GetPointer().position;
    event.target   = Ui::Get().FindHit(event.position);
    event.movement = event.position - m_LastPosition;
    m_LastPosition = event.position;
    Hover(event);
    event.scrolledLines = input.GetScrolledLines();
    if (event.scrolledLines != Vector2(0))
        Scroll(event);

    // A copy, because a handler that runs a frame may change the list during the loop.
    const std::vector<Touch> touches = input.GetTouches();
    for (const Touch& touch : touches)
    {
        if (touch.phase == TouchPhase::Began)
            Begin(touch);
        // Also searched after Begin, whose handlers may already have led to the end of this press.
        const auto found = std::find_if(m_Presses.begin(), m_Presses.end(),
                                        [&](const Press& press) { return press.event.pointer == touch.pointer; });
        if (found == m_Presses.end())
            continue;
        // Removed first, because a handler may run a frame, and so call this function again.
        Press press = *found;
        // Works on a copy, because a nested frame may add or erase presses and so make the
        // iterator invalid.
        Move(press, touch.position);
        const bool isOver = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
        if (isOver)
            End(press, touch);
        // If a nested frame has erased the press meanwhile, the copy is dropped. Otherwise it is
        // written back, or the entry is erased when the touch is over.
        const auto again = std::find_if(m_Presses.begin(), m_Presses.end(),
                                        [&](const Press& other) { return other.event.pointer == touch.pointer; });
        if (again == m_Presses.end())
            continue;
        if (isOver)
            m_Presses.erase(again);
        else
            *again = press;
    }
}

// Where the player acts: with the mouse, or with the finger that came down last. The first one may be a thumb that only rests.
Vector2 PointerRouter::FindLatestPlace()
{
    const Input& input = Input::Get();
    // A mouse that doesn't move leaves the place alone, so after a finger is lifted, its last
    // place remains.
    if (input.GetTouches().empty() && input.GetPointer().position != m_LastPosition)
        m_LatestPlace = input.GetPointer().position;
    for (const Touch& touch : input.GetTouches())
    {
        // If finger 1 rests and finger 2 comes down, only the movements of 2 are followed from
        // then on.
        if (touch.phase == TouchPhase::Began)
            m_LatestPointer = touch.pointer;
        if (touch.pointer == m_LatestPointer)
            m_LatestPlace = touch.position;
    }
    return m_LatestPlace;
}

void PointerRouter::Begin(const Touch& touch)
{
    Press press;
    press.event.pointer       = touch.pointer;
    press.event.position      = touch.position;
    press.event.pressPosition = touch.position;
    press.event.target        = Ui::Get().FindHit(touch.position);
    GameObject* const target  = press.event.target.Get();
    // Each kind is searched on its own, so one press can have several receivers: for a button in a
    // list, the button is clicked and the list is dragged.
    press.pressed             = FindListener<PressListener>(target);
    press.clicked             = FindListener<ClickListener>(target);
    press.dragged             = FindListener<DragListener>(target);
    if (PointerWatch::Get().GetIsSurprise(touch.position))
    {
        // If one object takes both the press and the click, it gets neither. A separate press
        // listener still hears of the press, and dragging stays possible in both cases.
        if (press.pressed == press.clicked)
            press.pressed = nullptr;
        press.clicked = nullptr;
    }
    // Stored before any handler runs, so that a nested frame finds this press.
    m_Presses.push_back(press);
    Ui::Get().focus.OnPointerPressed(target);
    Tell(press.pressed, &PressListener::OnPointerDown, press.event);
}

void PointerRouter::Move(Press& press, Vector2 position)
{
    press.event.movement = position - press.event.position;
    press.event.position = position;
    // A finger that rests starts nothing and isn't searched for again.
    if (press.event.movement == Vector2(0))
        return;
    press.event.target = Ui::Get().FindHit(position);
    if (!press.dragged)
        TakeWhatAppeared(press);

    // Measured straight from where the press began, not along the path, and in canvas units, so
    // that it doesn't depend on the resolution.
    const float distance = glm::distance(position, press.event.pressPosition) / Canvas::GetPixelsPerUnit();
    // Only a finger on something that can be both clicked and dragged gets the longer distance.
    // After 18 units, a mouse already drags, while a finger on a button in a list can still click.
    const bool  maySlip  = press.event.pointer != InputEvents::MousePointer && press.clicked && press.dragged &&
                         !press.dragged.Get()->Get<Slider>();  // it has nothing to tap, and follows the finger
    if (!press.isDragging && press.dragged && distance >= (maySlip ? SlipDistance : DragDistance))
    {
        press.isDragging = true;
        // The finger scrolls the list, so the button below it isn't pressed.
        if (!(press.dragged == press.pressed))
            Tell(std::exchange(press.pressed, nullptr), &PressListener::OnPointerUp, press.event);
        // From here on the press can't become a click, even if the pointer returns.
        press.clicked = nullptr;
        Tell(press.dragged, &DragListener::OnDragBegin, press.event);
    }
    // Follows OnDragBegin in the same call, so the movement that started the drag is also
    // delivered.
    if (press.isDragging)
        Tell(press.dragged, &DragListener::OnDrag, press.event);
}

// In play, a thumb is often back in its place before the controls are.
void PointerRouter::TakeWhatAppeared(Press& press)
{
    // A button that is still there keeps its press.
    if (press.clicked && press.clicked.Get()->GetIsActiveInScene())
        return;
    // Searched where the finger came down, not where it is now.
    GameObject* const object = FindListener<DragListener>(Ui::Get().FindHit(press.event.pressPosition));
    if (!object || !std::ranges::any_of(object->GetAll<DragListener>(), &DragListener::GetTakesRestingFinger))
        return;
    // The old object is released before the new one is pressed, so each gets a matching pair of
    // calls. As dragged is now set, Move doesn't try this again.
    Tell(press.pressed, &PressListener::OnPointerUp, press.event);
    press.clicked = nullptr;
    press.pressed = press.dragged = object;
    Tell(press.pressed, &PressListener::OnPointerDown, press.event);
}

void PointerRouter::End(Press& press, const Touch& touch)
{
    press.event.target       = Ui::Get().FindHit(touch.position);
    press.event.isCancelled  = touch.phase == TouchPhase::Cancelled;
    const auto  getIsClicked = [&](GameObject* hit) { return FindListener<ClickListener>(hit) == press.clicked.Get(); };
    // A thumb that taps a button's edge may slip off it.
    const float distance   = glm::distance(touch.position, press.event.pressPosition) / Canvas::GetPixelsPerUnit();
    const bool  hasSlipped = press.event.pointer != InputEvents::MousePointer && distance < SlipDistance;
    // Decided before any handler runs, because OnPointerUp may change what lies there. The click
    // counts if the release hits the same listener. A finger that slipped by less than 24 units
    // also counts, if the button is still found where the press began; a mouse doesn't have this
    // tolerance.
    const bool  isClicked =
        !press.event.isCancelled && press.clicked &&
        (getIsClicked(press.event.target.Get()) || (hasSlipped && getIsClicked(Ui::Get().FindHit(press.event.pressPosition))));
    // The order is release, click, end of drag. A drag has emptied clicked, so the last two
    // exclude each other.
    Tell(press.pressed, &PressListener::OnPointerUp, press.event);
    if (isClicked)
        Tell(press.clicked, &ClickListener::OnClick, press.event);
    if (press.isDragging)
        Tell(press.dragged, &DragListener::OnDragEnd, press.event);
}

void PointerRouter::Hover(const PointerEvent& event)
{
    GameObject* const now    = event.target.Get();
    GameObject* const before = m_Hovered.Get();
    if (now == before)
        return;
    // Stored before the handlers run, so that a nested frame doesn't report the same change again.
    m_Hovered = now;

    std::vector<Handle<GameObject>> left, entered;
    // Goes up only to the first ancestor that also contains the new object. From one button to its
    // neighbour in a panel, the buttons get an exit and an enter, and the panel gets nothing.
    for (GameObject* object = before; object && !(now && now->GetIsBelow(*object)); object = object->GetParent())
        left.emplace_back(object);
    for (GameObject* object = now; object && !(before && before->GetIsBelow(*object)); object = object->GetParent())
        entered.emplace_back(object);
    // Both lists are complete before the first call, and all exits come before the enters.
    for (const Handle<GameObject>& object : left)
        Tell(object, &HoverListener::OnPointerExit, event);
    for (const Handle<GameObject>& object : entered)
        Tell(object, &HoverListener::OnPointerEnter, event);
}

void PointerRouter::Scroll(const PointerEvent& event)
{
    Tell(Handle<GameObject>(FindListener<ScrollListener>(event.target.Get())), &ScrollListener::OnScroll, event);
}
