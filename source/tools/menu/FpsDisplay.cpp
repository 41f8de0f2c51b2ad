/*
 * Counts frames and, once at least 0.2 s have passed, writes their average rate and the heap in
 * use to a text, then counts afresh.
 */
#include "tools/menu/FpsDisplay.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"

#include <fmt/format.h>
#include <malloc.h>

REFLECT(FpsDisplay)
{
    FIELD(m_FrameText);
}

void FpsDisplay::OnFrame()
{
    constexpr double Interval = 0.2;
    constexpr auto   Megabyte = std::size_t(1) << 20;

    GameObject& shown = m_FrameText.Get()->GetGameObject();
    if (Input::Get().GetWentDown(Key::F10))
        shown.SetActive(!shown.GetIsActive());

    const struct mallinfo2 heap = mallinfo2();
    const double           now = Clock::Get().GetRealSeconds(), passed = now - m_SinceAt;
    ++m_Frames;
    if (passed < Interval)
        return;
    // The first number is cut off, the last one rounded: 12 frames in 0.22 s give FPS:54, 18.3 ms
    // and 55 fps.
    m_FrameText.Get()->SetPlainText(fmt::format("FPS:{}   {:.1f} ms ({:.0f} fps)   Used Heap: {}mb",
                                                static_cast<int>(m_Frames / passed), passed / m_Frames * 1000,
                                                m_Frames / passed, (heap.uordblks + heap.hblkhd) / Megabyte));
    m_Frames  = 0;
    m_SinceAt = now;
}
