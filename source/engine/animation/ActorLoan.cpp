/*
 * Records an actor and everything below it, changes it for the loan and restores the records at
 * the end. Handles are used for the way back, so whatever was destroyed during the loan is
 * skipped.
 */
#include "engine/animation/ActorLoan.h"

#include "engine/physics/Collider.h"
#include "engine/scenes/GameObject.h"

#include <ranges>

ActorLoan::ActorLoan(GameObject& actor)
    : m_Scale(actor.GetTransform().GetLocalScale())
{
    // Must come first, because the lines below overwrite the switches and the active state that it
    // records.
    Remember(actor);
    actor.GetTransform().SetLocalScale(Vector3(1));
    for (const std::unique_ptr<Component>& component : actor.GetComponents())
        component->SetEnabled(false);
    for (Collider* collider : actor.GetAllBelow<Collider>(true))
        collider->SetEnabled(false);
    actor.SetActive(true);
}

void ActorLoan::Remember(GameObject& object)
{
    const Transform& place = object.GetTransform();
    // An object is stored before its children, so the actor itself is at the front, where the
    // destructor looks for it.
    m_Objects.push_back({ &object, place.GetLocalPosition(), place.GetLocalRotation(), object.GetIsActive() });
    for (const std::unique_ptr<Component>& component : object.GetComponents())
        m_Components.push_back({ component.get(), component->GetIsEnabled() });
    for (GameObject* child : object.GetChildren())
        Remember(*child);
}

ActorLoan::~ActorLoan()
{
    // Only the actor's scale was changed, so only that one is put back.
    if (GameObject* actor = m_Objects.front().object.Get())
        actor->GetTransform().SetLocalScale(m_Scale);
    for (const ObjectState& state : m_Objects)
        if (GameObject* object = state.object.Get())
        {
            object->GetTransform().SetLocalPose(state.position, state.rotation);
            object->SetActive(state.isActive);
        }
    // The actor's own components are restored last, so that they find everything below them restored.
    for (const ComponentState& state : m_Components | std::views::reverse)
        if (Component* component = state.component.Get())
            component->SetEnabled(state.isEnabled);
}
