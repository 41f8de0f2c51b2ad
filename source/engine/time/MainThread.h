#pragma once

#include <functional>

// Work of other threads comes back here: any thread may post, also before the first scene.
// Actions run once a frame, in order; one that throws is logged and stops no other. What an action posts runs next frame.
namespace MainThread
{
void Post(std::function<void()> action);
void RunPosted();  // for the engine's loop
}
