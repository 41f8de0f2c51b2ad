#pragma once

#include <functional>

// Runs functions on the main thread. Any thread may call Post, even before the first scene. Functions run once per frame, in
// order; an exception is logged and doesn't stop the others. If a function posts another one, that runs in the next frame.
namespace MainThread
{
void Post(std::function<void()> action);
void RunPosted();  // for the engine's loop
}
