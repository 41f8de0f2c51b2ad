#include "ui/widgets/Carousel.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"

REFLECT_ENUM(Carousel::Direction, VERTICAL, HORIZONTAL)

REFLECT(Carousel)
{
    Base<Control>();
    FIELD(m_Items);
    FIELD(m_Direction);
    FIELD(m_Spacing);
    FIELD(m_IsCircular);
    FIELD(m_Growth);
    FIELD(m_ArcHeight);
    FIELD(m_GlideSeconds);
    FIELD(onChosen);
    FIELD(onRested);
    METHOD(GoTo);
    METHOD(Next);
    METHOD(Previous);
}

namespace
{
constexpr float ThrowSeconds = 0.2f;  // of movement that a throw continues
constexpr float BeyondEnd    = 0.3f;  // how much a drag beyond the end still moves the row
constexpr float NewSpeed     = 15;    // how fast older movements lose their influence, per second

// From a card to the next one: to the right, or down.
Vector2 GetForward(Carousel::Direction direction)
{
    return direction == Carousel::Direction::HORIZONTAL ? Vector2(1, 0) : Vector2(0, -1);
}

// Like %, but never negative.
int Wrap(int value, int count)
{
    return (value % count + count) % count;
}
}

void Carousel::SetItems(GameObject& items)
{
    m_Items = &items;
}

std::vector<UiRect*> Carousel::FindItems() const
{
    std::vector<UiRect*> items;
    if (const GameObject* group = m_Items.Get())
        for (GameObject* child : group->GetChildren())
            if (child->GetIsActive())
                items.push_back(&UiRect::Of(*child));
    return items;
}

int Carousel::ToItem(float place) const
{
    const int count = GetCount();
    return count == 0 ? -1 : Wrap(static_cast<int>(std::lround(place)), count);
}

int Carousel::GetChosen() const
{
    return ToItem(static_cast<float>(m_Goal));
}

UiRect& Carousel::GetRingRect() const
{
    const std::vector<UiRect*> items = FindItems();
    return items.empty() ? GetRect() : *items[static_cast<std::size_t>(GetChosen())];
}

// In a circle, cards change sides at the far end.
float Carousel::FindWay(int item, int count) const
{
    const float way    = static_cast<float>(item) - m_Place;
    const float circle = static_cast<float>(count);
    return m_IsCircular ? way - circle * std::floor(way / circle + 0.5f) : way;
}

float Carousel::FindSpacing(UiRect& item) const
{
    return m_Spacing > 0 ? m_Spacing : std::abs(glm::dot(item.GetSize(), GetForward(m_Direction)));
}

void Carousel::SetPlace(float place)
{
    m_Place                            = place;
    const std::vector<UiRect*> items   = FindItems();
    const int                  count   = static_cast<int>(items.size());
    const float                reach   = static_cast<float>(count) / 2;
    const Vector2              forward = GetForward(m_Direction);
    for (std::size_t i = 0; i < items.size(); ++i)
    {
        UiRect&     item = *items[i];
        const float way  = FindWay(static_cast<int>(i), count);
        const float near = Clamp01(1 - std::abs(way));
        const float arc  = reach > 0 ? m_ArcHeight * std::cos(std::min(std::abs(way) / reach, 1.0f) * Pi / 2) : 0;
        item.SetPosition(forward * way * FindSpacing(item) + Vector2(-forward.y, forward.x) * arc);
        item.GetTransform().SetLocalScale(Vector3(1 + m_Growth * near));
        // Cards fade out where they change sides.
        if (m_IsCircular)
            item.GetGameObject().GetOrAdd<OpacityGroup>().SetAlpha(Clamp01((reach - std::abs(way)) * 2));
    }

    const int  chosen = m_IsHeld ? ToItem(place) : GetChosen();
    const bool isNew  = chosen != m_ShownOne || count != m_ShownOf;
    m_ShownOne        = chosen;
    m_ShownOf         = count;
    if (isNew)
        ShowChosen(chosen);
}

void Carousel::GlideTo(int place)
{
    const int count = GetCount();
    if (count == 0)
        return;
    m_Goal     = m_IsCircular ? place : std::clamp(place, 0, count - 1);
    m_IsTapped = false;
    Tweens::Get().Stop(m_Glide);
    m_Glide = Tweens::Get().Start([this] { return m_Place; }, static_cast<float>(m_Goal), m_GlideSeconds,
                                  [this](float value) { SetPlace(value); },
                                  { .ease = m_GlideEase, .target = this, .onEnd = [this] { Rest(); } });
    Report();
}

void Carousel::Rest()
{
    m_Goal = std::max(GetChosen(), 0);
    SetPlace(static_cast<float>(m_Goal));
    onRested.Call();
}

void Carousel::Report()
{
    const int chosen = GetChosen();
    if (std::exchange(m_Reported, chosen) != chosen)
        OnChosen(chosen);
}

void Carousel::GoTo(int item)
{
    const int count = GetCount();
    if (item >= 0 && item < count)
        GlideTo(static_cast<int>(std::lround(m_Place + FindWay(item, count))));
}

void Carousel::JumpTo(int item)
{
    Tweens::Get().Stop(m_Glide);
    m_Goal = item;
    Rest();
    Report();
}

void Carousel::Step(int steps)
{
    GlideTo(m_Goal + steps);
}

bool Carousel::Steer(Vector2 direction)
{
    const float way  = glm::dot(direction, GetForward(m_Direction));
    const int   step = way > 0 ? 1 : -1;
    if (way == 0 || (!m_IsCircular && (m_Goal + step < 0 || m_Goal + step >= GetCount())))
        return false;
    Step(step);
    return true;
}

void Carousel::OnClick(const PointerEvent& event)
{
    // The second tap of a double tap hits the card that has just moved below the finger, but means the first one.
    if (!GetTakesInput() || (m_IsTapped && GetIsMoving()))
        return;
    const GameObject*          target = event.target.Get();
    const std::vector<UiRect*> items  = FindItems();
    const auto                 tapped =
        std::ranges::find_if(items, [target](UiRect* item) { return target && target->GetIsBelow(item->GetGameObject()); });
    if (tapped == items.end())
        return;
    GoTo(static_cast<int>(tapped - items.begin()));
    m_IsTapped = true;
}

void Carousel::OnDragBegin(const PointerEvent& /*event*/)
{
    if (!GetTakesInput())
        return;
    Tweens::Get().Stop(m_Glide);
    m_IsHeld    = true;
    m_HeldFrom  = static_cast<int>(std::lround(m_Place));
    m_HeldPlace = m_Place;
    m_Speed     = 0;
}

void Carousel::OnDrag(const PointerEvent& event)
{
    const std::vector<UiRect*> items = FindItems();
    if (!m_IsHeld || items.empty())
        return;
    const float moved = glm::dot(event.movement, GetForward(m_Direction)) / Canvas::GetPixelsPerUnit();
    const float way   = -moved / FindSpacing(*items.front());
    m_HeldPlace += way;
    const float seconds = std::max(Clock::Get().GetUnscaledFrameSeconds(), 0.001f);
    m_Speed             = Lerp(m_Speed, way / seconds, seconds * NewSpeed);

    const float last = static_cast<float>(items.size() - 1);
    const float end  = std::clamp(m_HeldPlace, 0.0f, last);
    SetPlace(m_IsCircular ? m_HeldPlace : end + (m_HeldPlace - end) * BeyondEnd);
}

void Carousel::OnDragEnd(const PointerEvent& /*event*/)
{
    if (std::exchange(m_IsHeld, false))
        GlideTo(FindRest(m_HeldFrom, m_Place, m_Speed));
}

int Carousel::FindRest(int /*from*/, float place, float cardsPerSecond) const
{
    return static_cast<int>(std::lround(place + cardsPerSecond * ThrowSeconds));
}

void Carousel::OnScroll(const PointerEvent& event)
{
    const float lines = event.scrolledLines.x != 0 ? event.scrolledLines.x : -event.scrolledLines.y;
    if (lines != 0 && GetTakesInput())
        Step(lines > 0 ? 1 : -1);
}

void Carousel::OnEnable()
{
    Control::OnEnable();
    SetPlace(m_Place);
}

void Carousel::OnDisable()
{
    Control::OnDisable();
    if (std::exchange(m_IsHeld, false))
        GoTo(GetChosen());
}

void Carousel::OnFrame()
{
    // The control may be disabled during a drag
    if (m_IsHeld && !GetTakesInput())
    {
        m_IsHeld = false;
        GoTo(GetChosen());
    }
    if (m_IsHeld)
        m_Speed -= m_Speed * std::min(Clock::Get().GetUnscaledFrameSeconds() * NewSpeed / 2, 1.0f);  // it may stop
    else if (!GetIsMoving())
        SetPlace(m_Place);  // the cards may have changed
}
