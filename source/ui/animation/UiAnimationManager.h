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
    ShowHide,      // a picture is seen for a moment
    ZoomInOut,     // there and back
    ZoomOutHide,   // grows and fades
    ScaleYUpDown,  // there and back, upwards only
    ScaleYUp,
    MoveYHide,
};

struct Movement
{
    AnimationType type = AnimationType::ZoomInOut;
    std::string   imageName;            // of content/UI/Press/: moves over the element, in its place
    float         offset       = 1.1f;  // how large, or how far up
    float         seconds      = 0.08f;
    float         delaySeconds = 0;
};

// Afterwards the element looks as before, also if the tween is finished early. One that is destroyed calls nobody.
TweenId PlayAnimation(GameObject& element, const Movement& movement, std::function<void()> onEnd = {});
}
