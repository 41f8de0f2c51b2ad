#pragma once

#include "engine/time/Tweens.h"

#include <functional>

class AudioSource;

// Fades volumes in and out, in game time: a paused game stops the fade.
namespace FadeAudioSource
{
// Starts at the current volume. The source keeps playing at the end.
TweenId StartFadeOut(AudioSource& source, float seconds, float targetVolume, std::function<void()> onEnd = {});
// Starts the source, silent at first.
TweenId StartFadeIn(AudioSource& source, float seconds, float finalVolume, float fromSeconds = 0);
}
