#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/time/Routine.h"
#include "ui/framework/Contract.h"

#include <deque>

enum class TransistionState { Start, Finish };

// Plays the animations of a machine's screens one after the other.
class AnimationQueueSystem
{
public:
    enum class AnimationType { Reveal, Hide };

    AnimationQueueSystem() = default;
    ~AnimationQueueSystem() { Dispose(); }
    AnimationQueueSystem(const AnimationQueueSystem&)            = delete;
    AnimationQueueSystem& operator=(const AnimationQueueSystem&) = delete;

    // Start for every new animation, Finish when the last one has ended.
    Listeners<TransistionState> transistionHandler;

    void Enqueue(IAnimatable& view, AnimationType type);
    bool GetIsPlaying() const { return m_AreStatesAnimating; }
    void Dispose();

private:
    struct Entry
    {
        Handle<IAnimatable> view;
        AnimationType       type;
    };

    Routine Play();

    std::deque<Entry> m_AnimationQueue;
    RoutineId         m_Playing            = RoutineId::None;
    bool              m_AreStatesAnimating = false;
};
