#include "core/util/EventRelays.h"

#include "core/logging/LoggerUtil.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(OnAnimationEvent)
{
    METHOD(OnAnimationEventTriggered);
    METHOD(RelayAnimEvent);
}

REFLECT(AnimationTrigger)
{
    FIELD(m_Animator);
    FIELD(m_TriggerName);
}

REFLECT(CheckStatus)
{
    FIELD(m_Done);
    METHOD(SetDoneStatus);
    METHOD(ResetDoneStatus);
}

REFLECT(CollisionEventListener)
{
    METHOD(OnTriggerEnter);
    METHOD(OnCollisionEnter);
}

void OnAnimationEvent::OnAnimationEventTriggered()
{
    LoggerUtil::Log("OnAnimation Event Triggered");
    onAnimationFinishedEvent.Call();
}

void AnimationTrigger::OnStart()
{
    if (Animator* animator = m_Animator.Get())
        animator->SetTrigger(m_TriggerName);
}

void CollisionEventListener::OnTriggerEnter(const Contact* contact)
{
    GetGameObject().SendUpwards("OnTriggerEnterParent", contact);
}

void CollisionEventListener::OnCollisionEnter(const Contact* contact)
{
    GetGameObject().SendUpwards("OnCollisionEnterParent", contact);
}
