/*
 * Copies a game object with its components and children in two passes. The first makes the objects
 * and assigns their fields, while `copies` records which copy belongs to which original. The
 * second turns references, which needs the complete map because a field may point to an object
 * that is copied later.
 */
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Hooks.h"

#include <unordered_map>

namespace
{
// Originals and their copies.
using Copies = std::unordered_map<Object*, Object*>;

// Null for a null reference and for objects outside the cloned tree.
Object* FindCopy(const Copies& copies, Object* original)
{
    const auto found = copies.find(original);
    return found != copies.end() ? found->second : nullptr;
}

// References within the original tree change to the copy; others stay.
void TurnReferences(const Type& type, void* value, const Copies& copies)
{
    switch (type.GetKind())
    {
    case Type::Kind::Reference:
        if (Object* copy = FindCopy(copies, type.GetReference().get(value)))
            type.GetReference().set(value, copy);
        break;
    case Type::Kind::Listeners:
        type.GetListeners().replaceOwners(value, [&](Object* original) { return FindCopy(copies, original); });
        break;
    case Type::Kind::List:
        for (std::size_t i = 0; i < type.GetList().count(value); ++i)
            TurnReferences(*type.GetList().element, type.GetList().at(value, i), copies);
        break;
    case Type::Kind::Record:
        for (const Field& field : type.GetFields())
            TurnReferences(*field.type, field.In(value), copies);
        break;
    default: break;
    }
}
}

GameObject& GameObject::Clone(GameObject* parent) const
{
    // Lives until Clone returns, and so spans both passes.
    const Hooks::Building building;
    Copies                copies;

    const std::function<GameObject&(const GameObject&, GameObject*)> copy = [&](const GameObject& from,
                                                                                GameObject*       under) -> GameObject& {
        GameObject& to = Create(from.m_Name, under);
        to.m_Tag       = from.m_Tag;
        to.m_Layer     = from.m_Layer;
        to.m_IsActive  = from.m_IsActive;
        to.m_Transform.SetLocalPose(from.m_Transform.GetLocalPosition(), from.m_Transform.GetLocalRotation());
        to.m_Transform.SetLocalScale(from.m_Transform.GetLocalScale());
        // Recorded before the children are visited: if the parent lies inside the original, the
        // new object appears among the children there, and the check below must recognise it, or
        // the copying would never end.
        copies.emplace(const_cast<GameObject*>(&from), &to);

        for (const std::unique_ptr<Component>& component : from.m_Components)
        {
            Component& made  = *to.Add(component->GetType());
            made.m_IsEnabled = component->m_IsEnabled;
            copies.emplace(component.get(), &made);
            // References still point to the originals after this. The casts to void* give the
            // start of the whole object, whatever its base classes.
            for (const Field& field : component->GetType().GetFields())
                field.type->Assign(field.In(dynamic_cast<void*>(&made)), field.In(dynamic_cast<const void*>(component.get())));
        }
        // A copy of the list, because the new object may be inside the original.
        for (GameObject* child : from.GetChildren())
            if (child != copies[const_cast<GameObject*>(this)])
                copy(*child, &to);
        return to;
    };
    GameObject& made = copy(*this, parent);

    // The map also holds game objects, which the cast filters out.
    for (const auto& [original, object] : copies)
        if (auto* component = dynamic_cast<Component*>(object))
            TurnReferences(component->GetType(), dynamic_cast<void*>(component), copies);
    return made;
}
