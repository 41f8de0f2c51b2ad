/*
 * Holds two separate trials. One plays a chosen animation again on a key press; in the other,
 * Begin resets the time and the angle, and OnFrame then moves the angle until the time is up.
 */
#include "tools/prototypes/MovementTrials.h"

#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(FetchCatchDropPointPos)
{
    FIELD(m_Animator);
    FIELD(m_AnimName);
    METHOD(Play);
}

REFLECT(SpineBendTrial)
{
    FIELD(m_Batsman);
    FIELD(m_AngleText);
    METHOD(TriggerLegglanceIKAnim);
    METHOD(TriggerPullIKAnim);
    METHOD(TriggerHookIKAnim);
}

void FetchCatchDropPointPos::OnFrame()
{
    if (Input::Get().GetWentDown(Key::P))
        Play();
}

void FetchCatchDropPointPos::Play()
{
    m_Animator.Get()->Play(m_AnimName);
}

void SpineBendTrial::Begin(Shot shot)
{
    m_Shot    = shot;
    m_IsBent  = true;
    m_Seconds = m_Degrees = 0;
    m_Batsman.Get()->Play("Shot");
}

void SpineBendTrial::OnFrame()
{
    struct Bend
    {
        float until, peak;
    };
    // The shot's value is the index, so the order must be that of the enumeration.
    constexpr std::array<Bend, 3> Bends{ { { 0.8f, 30 }, { 0.65f, 30 }, { 1.0f, 50 } } };  // by Shot
    constexpr float               From = 0.25f, End = 1.5f, Haste = 9.9f;

    if (!m_IsBent)
        return;
    const float seconds = Clock::Get().GetFrameSeconds();
    const Bend& bend    = Bends[static_cast<std::size_t>(m_Shot)];
    const float target  = m_Seconds >= From && m_Seconds <= bend.until ? bend.peak : 0;
    // Each frame closes a part of the gap. With 0.02 s it is 0.02 * 9.9, about a fifth, so the
    // first step from 0 towards 30 gives about 6°. Once the target is 0, the back straightens in
    // the same way.
    m_Degrees += seconds * (target - m_Degrees) * Haste;
    m_IsBent = m_Seconds < End;
    m_Seconds += seconds;
    SetWords(m_AngleText, fmt::format("His back bends by {:.0f}°", m_Degrees));
}
