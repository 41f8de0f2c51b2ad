#include "engine/ui/Focus.h"

#include "engine/input/Input.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Look.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

namespace
{
constexpr float       StickThreshold  = 0.5f;
constexpr float       RingReach       = 10;  // distance of the ring's outer edge from the control
constexpr float       MoveSeconds     = 0.12f;
constexpr float       FirstRepeat     = 0.4f;  // seconds until a held direction moves the focus again
constexpr float       NextRepeats     = 0.07f;
constexpr double      Never           = std::numeric_limits<double>::infinity();
constexpr std::size_t MostEarlier     = 16;
constexpr float       SidewaysPenalty = 2.5f;    // prefers controls straight ahead to nearer ones at the side
constexpr float       OtherRowPenalty = 10000;   // sideways, goes through its whole row first, however wide the gaps are
constexpr float       SignPenalty     = 100000;  // prefers controls with words: signs close, go back, turn pages or show money
constexpr float       HiddenPenalty   = 50000;   // prefers controls in sight to those to which a list must scroll first
constexpr float       AsidePenalty    = 50000;   // prefers controls of the same screen to those that stand beside all screens
constexpr float       ReadersOrder    = 0.001f;  // if two are equally near, prefers the first in reading order

Rectangle FindPlace(const Component& target)
{
    return Canvas::FindPlace(UiRect::Of(target.GetGameObject()));
}

Vector2 FindCenter(const Component& target)
{
    const Rectangle place = FindPlace(target);
    return { place.x + place.width / 2, place.y + place.height / 2 };
}

Vector2 GetScreenPixels()
{
    return Canvas::GetScreenUnits() * Canvas::GetPixelsPerUnit();
}

// Whether its middle is seen, and would be hit there.
bool GetIsInSight(const Component& target)
{
    // Outside the screen nothing covers a control, but it can't be pressed there either.
    const Vector2 center = FindCenter(target);
    if (center != glm::clamp(center, Vector2(0), GetScreenPixels()))
        return false;
    const GameObject* hit = Ui::Get().FindHit(center);
    return hit && hit->GetIsBelow(target.GetGameObject());
}

// True if it is visible, or in a list that can scroll to it.
bool GetIsReachable(Control& control)
{
    if (!control.GetTakesInput())
        return false;
    if (GetIsInSight(control))
        return true;
    const ScrollView* list = control.GetGameObject().GetInParents<ScrollView>();
    return list && GetIsInSight(*list);
}

bool GetIsUsedUp(const Handle<Control>& control)
{
    return control && control.Get()->GetIsActiveAndEnabled() && !control.Get()->GetIsInteractable() &&
           GetIsInSight(*control.Get());
}

// For example by a transition, while its screen already waits below.
bool GetIsCovered(Control& control)
{
    const Vector2     center = FindCenter(control);
    const GameObject* hit    = Ui::Get().FindHit(center);
    const ScrollView* list   = control.GetGameObject().GetInParents<ScrollView>();
    return hit && !hit->GetIsBelow(control.GetGameObject()) && !(list && hit->GetIsBelow(list->GetGameObject()));
}

bool GetHasWords(const Control& control)
{
    const auto isLetter = [](unsigned char byte) { return byte > 0x7f || std::isalpha(byte); };
    return std::ranges::any_of(control.GetGameObject().GetAllBelow<Text>(),
                               [&](const Text* text) { return std::ranges::any_of(text->GetWords(), isLetter); });
}

// The distance between two ranges: 0 if they overlap.
float GetGap(float start, float length, float otherStart, float otherLength)
{
    return std::max({ 0.0f, otherStart - start - length, start - otherStart - otherLength });
}

// None if `to` isn't in this direction.
std::optional<float> Rate(const Rectangle& from, const Rectangle& to, Vector2 direction)
{
    const Vector2 way =
        Vector2(to.x + to.width / 2, to.y + to.height / 2) - Vector2(from.x + from.width / 2, from.y + from.height / 2);
    const float ahead      = glm::dot(way, direction);
    const bool  isSideways = direction.x != 0;
    const float across     = GetGap(from.x, from.width, to.x, to.width);
    const float upright    = GetGap(from.y, from.height, to.y, to.height);
    const float gapAhead   = isSideways ? across : upright;
    const float gapAside   = isSideways ? upright : across;
    if (ahead <= 1 || (gapAhead <= 0 && gapAside > 0))
        return std::nullopt;
    const float otherRow = isSideways && gapAside > 0 ? OtherRowPenalty : 0;
    return gapAhead + SidewaysPenalty * gapAside + otherRow + 0.1f * glm::length(way) + ReadersOrder * (to.x - to.y);
}

// What another list hides lies beyond its edges, anywhere around the screen, even beside the buttons below the list. Keys get
// there through what the list shows. If that is nothing, the place of the list itself counts.
bool GetIsAstray(Control& from, Control& to, Vector2 direction)
{
    const auto        isSeen = [](Control* control) { return control->GetTakesInput() && GetIsInSight(*control); };
    const ScrollView* list   = to.GetGameObject().GetInParents<ScrollView>();
    if (!list || list == from.GetGameObject().GetInParents<ScrollView>() || isSeen(&to))
        return false;
    const Vector2 way = FindCenter(*list) - FindCenter(from);
    return glm::dot(way, direction) <= 0 || std::ranges::any_of(list->GetGameObject().GetAllBelow<Control>(), isSeen);
}

// Whether the way leads out of the screen to what stands beside it, such as the talk of an online match.
bool GetLeavesScreen(const Control& from, const Control& to)
{
    const Canvas* start = from.GetGameObject().GetInParents<Canvas>();
    const Canvas* end   = to.GetGameObject().GetInParents<Canvas>();
    return start && end && end->GetIsAside() && &start->GetRoot() != &end->GetRoot();
}

// Whether the way leads out of a list, or sideways into another row.
bool GetIsBeyondEnd(Control& from, Control& to, Vector2 direction)
{
    const Rectangle   start = FindPlace(from), end = FindPlace(to);
    const ScrollView* list = from.GetGameObject().GetInParents<ScrollView>();
    return (list && !to.GetGameObject().GetIsBelow(list->GetGameObject())) ||
           (direction.x != 0 && GetGap(start.y, start.height, end.y, end.height) > 0);
}
}

void Focus::Set(Control* control)
{
    // Whoever writes another line into the same field still gets what has appeared meanwhile.
    if (m_Control.GetId() == Handle<Control>(control).GetId())
        return;
    m_Offered = {};
    std::erase_if(m_Earlier, [&](const Handle<Control>& other) { return !other || other == control || other == m_Control; });
    if (m_Control)
        m_Earlier.push_back(m_Control);
    if (m_Earlier.size() > MostEarlier)
        m_Earlier.erase(m_Earlier.begin());
    Change(control);
}

Control* Focus::GetIn(const GameObject& screen) const
{
    const auto isInScreen = [&](const Handle<Control>& control) {
        return control && control.Get()->GetGameObject().GetIsBelow(screen);
    };
    const auto earlier = std::find_if(m_Earlier.rbegin(), m_Earlier.rend(), isInScreen);
    return isInScreen(m_Control) || earlier == m_Earlier.rend() ? m_Control.Get() : earlier->Get();
}

void Focus::Offer(Control* control)
{
    if (GetIsTyping())
        m_Offered = control;
    else
        Set(control);
}

void Focus::SetAlone(Control* control)
{
    Set(control);
    m_Earlier.clear();
    m_Arrived = {};  // the same button may mean something else than before
}

bool Focus::GetIsTyping() const
{
    return m_Control && m_Control.Get()->GetReadsKeys();
}

void Focus::EndTyping()
{
    if (GetIsTyping())
        m_Control.Get()->OnFocusChanged(false);
}

void Focus::SetTakesKeys(bool takesKeys, bool takesArrows)
{
    m_TakesKeys   = takesKeys;
    m_TakesArrows = takesArrows;
    if (!takesKeys && !GetIsTyping() && !GetIsKept())
        SetAlone(nullptr);
}

void Focus::KeepIn(GameObject* window)
{
    m_Keeper = window;
}

bool Focus::GetIsKept() const
{
    return m_Keeper && m_Control && Input::Get().GetLastDevice() == InputDevice::Gamepad &&
           m_Control.Get()->GetGameObject().GetIsBelow(*m_Keeper.Get());
}

void Focus::FindBeginning()
{
    // What a screen has chosen may still be moving into sight, but it must be of use.
    const bool isChosen = m_Control && m_Control.Get()->GetIsActiveAndEnabled() && m_Control.Get()->GetIsInteractable();
    if (!std::exchange(m_Begins, false) || isChosen || !m_TakesKeys || !m_TakesArrows)
        return;
    if (m_Beginning)
        SetAlone(m_Beginning.Get());
    else if (Control* first = FindDefault())
        Set(first);
}

void Focus::ReturnIfLost()
{
    const bool isNowhere = m_Control.GetId() == ObjectId{};  // code has cleared the focus
    if (isNowhere)
        return;
    const auto findEarlier = [this] {
        return std::find_if(m_Earlier.rbegin(), m_Earlier.rend(),
                            [](const Handle<Control>& earlier) { return earlier && GetIsReachable(*earlier.Get()); });
    };
    if (m_Control && m_Control.Get()->GetIsActiveAndEnabled())
    {
        // Whether a window lies above it. Not checked in a frame that resizes the screen, because the list of graphics still has
        // the old size.
        const Vector2 pixels    = GetScreenPixels();
        const bool    isResized = std::exchange(m_ScreenPixels, pixels) != pixels;
        if (!m_IsSeen || isResized || GetIsReachable(*m_Control.Get()))
            return;
        // A control that has never been in reach belongs to a screen that opened below a question. The question's harmless
        // answer gets the focus back, not its first one. Nor does a gamepad leave the window that keeps it.
        const auto found = m_Arrived == m_Control && !GetIsKept() ? m_Earlier.rend() : findEarlier();
        if (Control* uncovered = found != m_Earlier.rend() ? found->Get() : FindDefault())
            Set(uncovered);
        return;
    }
    const auto found = findEarlier();
    if (found == m_Earlier.rend())
    {
        // The button that opened the window may be used up, like a daily gift: keys go on elsewhere on its screen.
        if (m_TakesKeys && m_TakesArrows && std::ranges::any_of(m_Earlier, GetIsUsedUp))
            if (Control* first = FindDefault())
                Change(first);
        return;
    }
    Control* const earlier = found->Get();
    m_Earlier.erase(std::next(found).base());
    Change(earlier);
}

// Also notices a control that has had the focus, and that no other window covers any more.
void Focus::WatchArrival()
{
    Control* const now = GetTakesKeys() && m_Control && GetIsReachable(*m_Control.Get()) ? m_Control.Get() : nullptr;
    if (now != m_Arrived.Get())
    {
        m_ArrivedAt = Clock::Get().GetRealSeconds();
        m_RepeatsAt = Never;  // the direction was held for what was there before
    }
    m_Arrived = now;
}

// Whether a direction held on a gamepad moves the focus again, as a held key does.
bool Focus::GetIsPadRepeated(bool isPressed)
{
    const double now = Clock::Get().GetRealSeconds();
    if (isPressed)
        m_RepeatsAt = now + FirstRepeat;
    if (now < m_RepeatsAt)
        return false;
    m_RepeatsAt = now + NextRepeats;
    return true;
}

bool Focus::GetIsSurprise() const
{
    const PointerWatch& watch = PointerWatch::Get();
    return m_Arrived && (watch.GetIsTooNew(m_ArrivedAt) || watch.GetIsKeySurprise(*m_Arrived.Get()));
}

// By the player, who can press it at once.
void Focus::Choose(Control* control)
{
    Set(control);
    m_Arrived   = control;
    m_ArrivedAt = -ReactionSeconds;
}

void Focus::Change(Control* control)
{
    Control* const old = m_Control.Get();
    m_Control          = control;
    m_From             = m_Place;
    m_Seconds          = m_Place.width > 0 ? 0 : MoveSeconds;  // without an old place, the ring doesn't move
    if (old)
        old->OnFocusChanged(false);
    if (control)
        control->OnFocusChanged(true);
}

void Focus::OnPointerPressed(GameObject* target)
{
    m_IsSeen          = false;
    Control* const to = target ? target->GetInParents<Control>() : nullptr;
    if (to && to == m_Control.Get())
        return;
    // A press beside all controls leaves the focus, so that Enter still answers a question. Without arrows, no key could bring it
    // back.
    if (!to || !m_TakesArrows)
        EndTyping();
    else
        Choose(to);
}

std::vector<Control*> Focus::FindReachable() const
{
    std::vector<Control*> reachable;
    for (Control* control : GameObject::FindAll<Control>())
        if (GetIsReachable(*control))
            reachable.push_back(control);
    return reachable;
}

// The first one in sight with words, in reading order.
Control* Focus::FindFirst(const std::vector<Control*>& reachable) const
{
    Control* first = nullptr;
    float    best  = std::numeric_limits<float>::infinity();
    for (Control* control : reachable)
    {
        const Rectangle place    = FindPlace(*control);
        const bool      isInView = GetIsInSight(*control);
        const float     rank =
            place.x - 4 * (place.y + place.height) + (GetHasWords(*control) ? 0 : SignPenalty) + (isInView ? 0 : HiddenPenalty);
        if (rank < best)
        {
            best  = rank;
            first = control;
        }
    }
    return first;
}

// Where keys begin if neither the player nor a screen has chosen a control.
Control* Focus::FindDefault() const
{
    std::vector<Control*> reachable = FindReachable();
    std::erase_if(reachable, [](const Control* control) {
        const Canvas* canvas = control->GetGameObject().GetInParents<Canvas>();
        return canvas && canvas->GetIsAside();
    });
    return FindFirst(reachable);
}

// A held direction stops at the end of what it goes through: the player is looking at cards or fielders, and would press whatever
// lies beyond them. Only a new press leaves them.
void Focus::Move(Vector2 direction, bool isHeld)
{
    Control* const now       = m_Control.Get();
    const bool     isSteered = now && m_IsSeen && now->GetTakesInput() && now->Steer(direction);
    const bool     isAtEnd   = !isSteered && isHeld && m_HasSteered;
    m_HasSteered             = isSteered || isAtEnd;
    if (m_HasSteered)
        return;

    std::vector<Control*> reachable = FindReachable();
    std::erase_if(reachable, [this](const Control* control) {
        const Canvas* canvas = control->GetGameObject().GetInParents<Canvas>();
        return (canvas && !canvas->GetTakesArrows()) || (GetIsKept() && !control->GetGameObject().GetIsBelow(*m_Keeper.Get()));
    });
    if (reachable.empty())
        return Scroll(direction);
    const bool isHere =
        (now && now == m_Beginning.Get()) || std::find(reachable.begin(), reachable.end(), now) != reachable.end();
    // The first press of a key only shows the focus.
    if (!std::exchange(m_IsSeen, true) || !isHere)
        return Choose(isHere ? now : FindFirst(reachable));

    const Rectangle from = FindPlace(*now);
    Control*        next = nullptr;
    float           best = std::numeric_limits<float>::infinity();
    for (Control* control : reachable)
        if (std::optional<float> rating = control == now ? std::nullopt : Rate(from, FindPlace(*control), direction))
        {
            *rating += GetLeavesScreen(*now, *control) ? AsidePenalty : 0;
            if (*rating < best && !GetIsAstray(*now, *control, direction))
            {
                best = *rating;
                next = control;
            }
        }
    if (!next)
        return Scroll(direction);
    if (isHeld && GetIsBeyondEnd(*now, *next, direction))
        return;
    Reach(*next);
    Choose(next);
}

// So that lists can be read that have no controls, or none in this direction.
void Focus::Scroll(Vector2 direction) const
{
    const ScrollView* own    = m_Control ? m_Control.Get()->GetGameObject().GetInParents<ScrollView>() : nullptr;
    const Canvas*     canvas = m_Control ? m_Control.Get()->GetGameObject().GetInParents<Canvas>() : nullptr;
    // A hint has lifted the control out of its list, and darkens the rest. The control must stay in sight.
    if (own && canvas && &canvas->GetGameObject() != &own->GetGameObject() &&
        canvas->GetGameObject().GetIsBelow(own->GetGameObject()))
        return;
    // A row of cards only moves for a player who goes along it.
    const auto isForeignRow = [&](const ScrollView& list) {
        return &list != own && direction.x != 0 && !list.GetGameObject().GetAllBelow<Control>().empty();
    };
    for (ScrollView* list : GameObject::FindAll<ScrollView>())
        if ((list == own || GetIsInSight(*list)) && !isForeignRow(*list) && list->Step(direction))
            return;
}

void Focus::Reach(Control& control)
{
    Offer(&control);
    if (ScrollView* list = m_IsSeen ? control.GetGameObject().GetInParents<ScrollView>() : nullptr)
        list->Show(control.GetRect());
}

void Focus::MoveInOrder(bool isBack)
{
    const std::vector<Control*> reachable = FindReachable();
    const auto                  now       = std::find(reachable.begin(), reachable.end(), m_Control.Get());
    m_IsSeen                              = true;
    if (now == reachable.end())
        return Choose(FindFirst(reachable));
    const std::size_t at = static_cast<std::size_t>(now - reachable.begin());
    Control* const    to = reachable[(at + (isBack ? reachable.size() - 1 : 1)) % reachable.size()];
    Reach(*to);
    Choose(to);
}

void Focus::RunKeys()
{
    // It may still be moving into sight.
    if (m_Offered && !GetIsTyping() && GetIsReachable(*m_Offered.Get()))
        Set(std::exchange(m_Offered, {}).Get());
    ReturnIfLost();
    FindBeginning();
    WatchArrival();
    // Read first, because the Enter that ends typing must not start it again.
    const bool isTyping = GetIsTyping();
    if (m_Control)
        m_Control.Get()->OnFocusedFrame();

    const Input& input = Input::Get();
    m_IsSeen |= GetIsTyping() && !input.GetTypedText().empty();  // whoever writes has found it, and goes on from there
    const Vector2 stick{ input.GetPadAxis(PadAxis::LeftX), input.GetPadAxis(PadAxis::LeftY) };
    const bool    isPushed   = std::max(std::abs(stick.x), std::abs(stick.y)) > StickThreshold;
    const bool    isNew      = !std::exchange(m_IsStickHeld, isPushed) && isPushed;
    const bool    isSideways = std::abs(stick.x) > std::abs(stick.y);
    if (!GetTakesKeys())
    {
        m_RepeatsAt = Never;  // a direction held for play isn't meant for what comes after it
        return;
    }

    constexpr std::array Arrows{ Key::Left, Key::Right, Key::Up, Key::Down };
    constexpr std::array Directions{ PadButton::Left, PadButton::Right, PadButton::Up, PadButton::Down };
    const auto           wentDown = [&](auto way) { return input.GetWentDown(way); };
    const bool isPressed          = isNew || std::ranges::any_of(Arrows, wentDown) || std::ranges::any_of(Directions, wentDown);
    const bool isAgain            = GetIsPadRepeated(isPressed);
    const bool isMeant            = m_RepeatsAt != Never;
    const auto goes               = [&](Key key, PadButton button, bool isStick) {
        const bool isOnPad =
            input.GetWentDown(button) || (isNew && isStick) || (isAgain && (input.GetIsHeld(button) || (isPushed && isStick)));
        return GetTakesArrows() && ((isMeant && input.GetIsRepeated(key)) || isOnPad);
    };
    if (goes(Key::Left, PadButton::Left, isSideways && stick.x < 0))
        Move({ -1, 0 }, !isPressed);
    else if (goes(Key::Right, PadButton::Right, isSideways && stick.x > 0))
        Move({ 1, 0 }, !isPressed);
    else if (goes(Key::Up, PadButton::Up, !isSideways && stick.y > 0))
        Move({ 0, 1 }, !isPressed);
    else if (goes(Key::Down, PadButton::Down, !isSideways && stick.y < 0))
        Move({ 0, -1 }, !isPressed);
    else if (input.GetWentDown(Key::Tab))
        MoveInOrder(input.GetIsHeld(Key::Shift));

    Control* const control = m_Control.Get();
    if (control && input.GetConfirmWentDown() && !isTyping)
    {
        m_IsSeen = true;
        if (!GetIsSurprise() && GetIsReachable(*control))
            control->Press();
    }
}

void Focus::Draw(Vector2 screenUnits)
{
    Control* const control = m_Control.Get();
    if (!m_IsSeen || !GetTakesKeys() || !control || !control->GetIsActiveAndEnabled() || GetIsCovered(*control))
    {
        m_Place = {};
        return;
    }

    const float     pixels = Canvas::GetPixelsPerUnit();
    UiRect&         rect   = control->GetRingRect();
    const Rectangle room   = FindPlace(rect);
    const Image*    face   = rect.GetComponent<Image>();
    const float     sole   = face ? face->GetDepth() : 0;
    const Vector2   start  = { room.x / pixels - RingReach, screenUnits.y - (room.y + room.height) / pixels - RingReach };
    const Vector2   end    = start + Vector2(room.width, room.height) / pixels + Vector2(0, sole) + 2 * RingReach;
    // Rows of cards are wider than the screen, but the whole ring must be visible.
    const Vector2   low  = glm::clamp(start, Vector2(0), screenUnits);
    const Vector2   high = glm::clamp(end, Vector2(0), screenUnits);
    m_Place              = { low.x, low.y, high.x - low.x, high.y - low.y };

    m_Seconds += Clock::Get().GetUnscaledFrameSeconds();
    const float     part = Apply(Ease::OutQuad, Clamp01(m_Seconds / MoveSeconds));
    const Rectangle place{ Lerp(m_From.x, m_Place.x, part), Lerp(m_From.y, m_Place.y, part),
                           Lerp(m_From.width, m_Place.width, part), Lerp(m_From.height, m_Place.height, part) };

    Look ring    = FindLook("FocusRing");
    ring.corners = face ? face->GetCorners() : std::array<float, 4>{};
    for (float& corner : ring.corners)
        corner += RingReach;
    m_Ring.Clear();
    ring.Draw(m_Ring, { .place = place });
    m_Ring.Draw(screenUnits.x, screenUnits.y);
}
