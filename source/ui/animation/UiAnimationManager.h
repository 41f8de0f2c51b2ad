#pragma once

#include <cstdint>
#include <functional>
#include <string>

class GameObject;
enum class TweenId : std::uint64_t;

// Short movements of anything on a canvas.
namespace UiAnimationManager
{
enum class AnimationType {
    ShowHide,      // an image appears for a moment
    ZoomInOut,     // larger, and back
    ZoomOutHide,   // grows and fades
    ScaleYUpDown,  // higher, and back
    ScaleYUp,
    MoveYHide,
};

struct Movement
{
    AnimationType type = AnimationType::ZoomInOut;
    std::string   imageName;            // from content/UI/Press/: moves over the element instead of it
    float         offset       = 1.1f;  // the largest scale, or the way up
    float         seconds      = 0.08f;
    float         delaySeconds = 0;
};

// Afterwards the element looks as before, also if the tween is finished early. `onEnd` isn't called if the element is
// destroyed.
TweenId PlayAnimation(GameObject& element, const Movement& movement, std::function<void()> onEnd = {});
}
