#pragma once

#include "engine/time/Tweens.h"

#include <functional>

class AudioSource;

// Volumes that rise and fall evenly, in game time: a paused game keeps them where they are.
namespace FadeAudioSource
{
// From where it is. The source plays on at the end.
TweenId StartFadeOut(AudioSource& source, float seconds, float targetVolume, std::function<void()> onEnd = {});
// Starts the source, silent at first.
TweenId StartFadeIn(AudioSource& source, float seconds, float finalVolume, float fromSeconds = 0);
}
