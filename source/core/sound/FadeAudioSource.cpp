/*
 * Starts tweens that move an AudioSource's volume in a straight line to a target; StartFadeIn
 * reuses StartFadeOut once it has started the source from silence.
 */
#include "core/sound/FadeAudioSource.h"

#include "engine/sound/AudioSource.h"

TweenId FadeAudioSource::StartFadeOut(AudioSource& source, float seconds, float targetVolume, std::function<void()> onEnd)
{
    return Tweens::Get().Start({ source,
                                 &AudioSource::GetVolume,
                                 &AudioSource::SetVolume,
                                 targetVolume,
                                 seconds,
                                 { .ease = Ease::Linear, .clock = TweenOptions::Clock::Game, .onEnd = std::move(onEnd) } });
}

TweenId FadeAudioSource::StartFadeIn(AudioSource& source, float seconds, float finalVolume, float fromSeconds)
{
    // Silence comes first, or the source would start at its old volume.
    source.SetVolume(0);
    source.Play(0, fromSeconds);
    return StartFadeOut(source, seconds, finalVolume);
}
