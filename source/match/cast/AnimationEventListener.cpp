/*
 * Passes the events of animation clips up from this object as messages, so that a component
 * further up can react. DisableObject is the exception: it acts here and deactivates the object
 * itself. The names registered below have to match those in the clips.
 */
#include "match/cast/AnimationEventListener.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(AnimationEventListener)
{
    Base<Component>();
    METHOD(OnAnimationEvent);
    METHOD(OnAnimationEventWithParam);
    METHOD(PlaySFX);
    METHOD(DisableObject);
    METHOD(EnableBatCollider);
    METHOD(DisableBatCollider);
    METHOD(StopFielderAnimAtPerfectFrame);
}

void AnimationEventListener::OnAnimationEvent()
{
    GetGameObject().SendUpwards("OnAnimationFinished");
}

void AnimationEventListener::OnAnimationEventWithParam(int what)
{
    GetGameObject().SendUpwards("OnAnimationFinishedWithParam", what);
}

void AnimationEventListener::PlaySFX(const std::string& sound)
{
    GetGameObject().SendUpwards("PlaySFXParent", sound);
}

void AnimationEventListener::DisableObject()
{
    GetGameObject().SetActive(false);
}
