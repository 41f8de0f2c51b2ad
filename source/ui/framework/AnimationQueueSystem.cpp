/*
 * Runs queued view animations in sequence. Enqueue adds an entry and starts the Play routine if
 * none is running; Play takes entries from the front until the queue is empty, then reports
 * Finish.
 */
#include "ui/framework/AnimationQueueSystem.h"

#include "engine/time/Scheduler.h"
#include "ui/framework/AnimatableUIComponentController.h"

void AnimationQueueSystem::Enqueue(IAnimatable& view, AnimationType type)
{
    view.isAnimating = true;
    m_AnimationQueue.push_back({ &view, type });
    // The entry is already in the queue, so Play finds it. A reveal that must wait is made
    // invisible until its turn.
    if (!std::exchange(m_AreStatesAnimating, true))
        m_Playing = Scheduler::Get().Start(Play());
    else if (type == AnimationType::Reveal)
        AnimatableUIComponentController::InitializeStateForReveal(view);
    transistionHandler.Call(TransistionState::Start);
}

Routine AnimationQueueSystem::Play()
{
    while (!m_AnimationQueue.empty())
    {
        const Entry entry = m_AnimationQueue.front();
        m_AnimationQueue.pop_front();
        // Empty if the view was destroyed while it waited.
        IAnimatable* view = entry.view.Get();
        if (!view)
            continue;

        const TweenId animation = entry.type == AnimationType::Reveal ? AnimatableUIComponentController::Reveal(*view)
                                                                      : AnimatableUIComponentController::Conceal(*view);
        // Waits for the end of the tween, which also comes if the view is destroyed, so that the next animation always starts.
        co_await Until([animation] { return !Tweens::Get().GetIsAlive(animation); });
    }
    // Reset before the call, so a listener that enqueues on Finish starts a new Play.
    m_AreStatesAnimating = false;
    transistionHandler.Call(TransistionState::Finish);
}

void AnimationQueueSystem::Dispose()
{
    transistionHandler.Clear();
    m_AnimationQueue.clear();
    if (Scheduler::GetIsRunning())
        Scheduler::Get().Stop(m_Playing);
}
