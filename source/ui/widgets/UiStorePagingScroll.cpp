/*
 * Makes a Carousel turn page by page. FindRest picks the page on which a drag ends, ShowChosen
 * repeats the choice in the dots, and OnFrame, after the base class has done its part, measures
 * the idle time and takes an automatic step when it is long enough.
 */
#include "ui/widgets/UiStorePagingScroll.h"

#include "core/logging/LoggerUtil.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

REFLECT(UiStorePagingScroll)
{
    Base<Carousel>();
    FIELD(m_TriggerPercent);
    FIELD(m_AutoScrollTime);
    OPTIONAL_FIELD(m_Dots);
}

namespace
{
constexpr float FlickSpeed = 1;  // pages a second: a faster flick turns the page after any distance
}

// Goes at most one page from the start. With a trigger of 5 percent, a slow drag from page 2 to
// 2.04 returns to 2, and one to 2.06 leads to 3. A flick follows its speed, even against the
// distance: -1.5 at 2.3 leads to 1.
int UiStorePagingScroll::FindRest(int from, float place, float cardsPerSecond) const
{
    const float way     = place - static_cast<float>(from);
    const bool  isFlick = std::abs(cardsPerSecond) > FlickSpeed;
    if (!isFlick && std::abs(way) * 100 <= m_TriggerPercent)
        return from;
    return from + ((isFlick ? cardsPerSecond : way) > 0 ? 1 : -1);
}

void UiStorePagingScroll::ShowChosen(int item)
{
    const int count = GetCount();
    for (int i = 0; i < static_cast<int>(m_Dots.size()); ++i)
        if (GameObject* dot = m_Dots[static_cast<std::size_t>(i)].Get())
        {
            // Spare dots are hidden when there are fewer pages.
            dot->SetActive(i < count);
            if (GameObject* mark = dot->FindPath("OnMark"))
                mark->SetActive(i == item);
        }
}

void UiStorePagingScroll::OnChosen(int item)
{
    Carousel::OnChosen(item);
    LoggerUtil::Log("CurrentIndex = " + std::to_string(item));
}

void UiStorePagingScroll::OnFrame()
{
    Carousel::OnFrame();
    // A finger also rests on a page to read it, or presses a button there.
    const bool isTouched = !Input::Get().GetTouches().empty();
    // A touch anywhere on the screen or a moving page restarts the wait. Unscaled time keeps it
    // independent of the game's speed.
    m_Waited             = isTouched || GetIsMoving() ? 0 : m_Waited + Clock::Get().GetUnscaledFrameSeconds();
    if (m_AutoScrollTime <= 0 || m_Waited < m_AutoScrollTime || GetCount() < 2)
        return;
    // At page 2 of 0 to 2 the next would be 3, so the direction becomes -1 and page 1 follows. The
    // check for two pages above guarantees a neighbour.
    if (const int next = GetChosen() + m_Direction; !m_IsCircular && (next < 0 || next >= GetCount()))
        m_Direction = -m_Direction;
    Step(m_Direction);
}
