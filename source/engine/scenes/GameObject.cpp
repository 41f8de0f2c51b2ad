/*
 * Keeps the tree of game objects and the components on them. Each object is owned by its family,
 * which is its parent's child list or, for a root, its scene's root list; Take and GetFamily move
 * it between them. Changes of activity go through Hooks, which also takes over destroyed objects
 * and removed components. Hooks can change the tree, so the methods here recheck state or work on
 * copies after calling them.
 */
#include "engine/scenes/GameObject.h"

#include "engine/Log.h"
#include "engine/scenes/Hooks.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Scheduler.h"

#include <algorithm>
#include <limits>

GameObject::GameObject(std::string_view name)
    : m_Name(name)
    , m_Transform(*this)
{}

GameObject::~GameObject() = default;

GameObject& GameObject::Create(std::string_view name, GameObject* parent)
{
    std::unique_ptr<GameObject> made(new GameObject(name));
    GameObject&                 object = *made;
    // An object in the tree has either a parent or a scene of its own, not both. GetFamily relies
    // on this, so one must be set before the object is added.
    object.m_Parent                    = parent;
    if (parent)
        object.m_Layer = parent->m_Layer;
    else
        object.m_Scene = &Scenes::Get().GetSceneForNewObjects();
    object.GetFamily().push_back(std::move(made));
    Hooks::Get().Wake(object);
    return object;
}

void GameObject::Destroy()
{
    if (GetIsDestroyed())
        return;

    m_IsDying = true;
    // Comes while the object is still in its place, so disable hooks can reach its parent and
    // scene. Take clears both.
    Hooks::Get().Sleep(*this);
    // A disable hook may already have destroyed it.
    if (GetIsDestroyed())
        return;

    ForgetTree();
    Hooks::Get().Bury(Take());
}

void GameObject::DestroyAfter(float seconds)
{
    // The handle gives null if the object is gone by then.
    Scheduler::Get().After(seconds, [object = Handle<GameObject>(this)] {
        if (GameObject* target = object.Get())
            target->Destroy();
    });
}

void GameObject::DestroyNow()
{
    // Destroy leaves the object with Hooks, which then runs the destroy hooks for this one at
    // once.
    Destroy();
    Hooks::Get().RunDestroyHooks({ this });
}

void GameObject::KeepAcrossScenes()
{
    if (GetIsDestroyed())
        return;
    // Makes it a root first. Then it only has to move from one scene's list to another's.
    SetParent(nullptr);
    std::unique_ptr<GameObject> self = Take();
    m_Scene                          = &Scenes::Get().GetKept();
    GetFamily().push_back(std::move(self));
}

void GameObject::SetLayerOfTree(int layer)
{
    m_Layer = layer;
    for (const std::unique_ptr<GameObject>& child : m_Children)
        child->SetLayerOfTree(layer);
}

void GameObject::SetActive(bool isActive)
{
    if (m_IsActive == isActive)
        return;

    // Set before waking, because MarkAwake skips objects whose own switch is off.
    m_IsActive = isActive;
    if (isActive)
        Hooks::Get().Wake(*this);
    else
        Hooks::Get().Sleep(*this);
}

// Stops at a child that is switched off, and so leaves everything below it asleep, even objects
// whose own switch is on. MarkAsleep has no such exception.
void GameObject::MarkAwake()
{
    if (!m_IsActive)
        return;
    m_IsActiveInScene = true;
    for (const std::unique_ptr<GameObject>& child : m_Children)
        child->MarkAwake();
}

void GameObject::MarkAsleep()
{
    m_IsActiveInScene = false;
    for (const std::unique_ptr<GameObject>& child : m_Children)
        child->MarkAsleep();
}

void GameObject::ForgetTree()
{
    Forget();
    for (const std::unique_ptr<Component>& component : m_Components)
        component->Forget();
    for (const std::unique_ptr<GameObject>& child : m_Children)
        child->ForgetTree();
}

GameObject::Family& GameObject::GetFamily()
{
    return m_Parent ? m_Parent->m_Children : m_Scene->m_Roots;
}

// Afterwards the object has neither parent nor scene. One must be set before GetFamily is called
// again.
std::unique_ptr<GameObject> GameObject::Take()
{
    Family&                     family = GetFamily();
    const auto                  found  = std::ranges::find(family, this, &std::unique_ptr<GameObject>::get);
    std::unique_ptr<GameObject> self   = std::move(*found);
    family.erase(found);
    m_Parent = nullptr;
    m_Scene  = nullptr;
    return self;
}

void GameObject::SetParent(GameObject* parent, bool keepsWorldPlace)
{
    if (parent == m_Parent || GetIsDestroyed())
        return;
    // GetIsBelow counts the object itself, so it can't become its own parent either.
    if (parent && parent->GetIsBelow(*this))
    {
        Log::Error("\"" + m_Name + "\" can't be moved below its own child \"" + parent->m_Name + "\". It stays where it is.");
        return;
    }

    // The world pose and the scene depend on the old parent, so they are read before Take.
    const Vector3    position = m_Transform.GetPosition();
    const Quaternion rotation = m_Transform.GetRotation();
    const Vector3    scale    = m_Transform.GetScale();

    Scene*                      scene = GetScene();
    std::unique_ptr<GameObject> self  = Take();
    m_Parent                          = parent;
    m_Scene                           = parent ? nullptr : scene;
    GetFamily().push_back(std::move(self));
    m_Transform.OnPoseChanged();

    if (keepsWorldPlace)
    {
        const Vector3 parentScale = parent ? parent->m_Transform.GetScale() : Vector3(1);
        // A world scale of 2 below a parent of scale 4 becomes a local 0.5. The lower bound avoids
        // a division by zero.
        m_Transform.SetLocalScale(scale / glm::max(parentScale, Vector3(1e-6f)));
        m_Transform.SetPose(position, rotation);
    }

    Hooks::Get().OnTreeChanged();
    // A root depends only on its own switch, a child also on its new parent. Moving an active
    // object below a sleeping one puts it to sleep.
    const bool isActiveNow = m_IsActive && (!parent || parent->m_IsActiveInScene);
    if (isActiveNow && !m_IsActiveInScene)
        Hooks::Get().Wake(*this);
    else if (!isActiveNow)
        Hooks::Get().Sleep(*this);
}

GameObject* GameObject::GetChild(std::size_t index) const
{
    return index < m_Children.size() ? m_Children[index].get() : nullptr;
}

// A copy, so the caller may change the tree while going through it.
std::vector<GameObject*> GameObject::GetChildren() const
{
    std::vector<GameObject*> children;
    children.reserve(m_Children.size());
    for (const std::unique_ptr<GameObject>& child : m_Children)
        children.push_back(child.get());
    return children;
}

std::size_t GameObject::GetSiblingIndex() const
{
    // A destroyed object has no family to search.
    if (GetIsDestroyed())
        return 0;
    const Family& family = const_cast<GameObject*>(this)->GetFamily();
    return static_cast<std::size_t>(std::ranges::find(family, this, &std::unique_ptr<GameObject>::get) - family.begin());
}

void GameObject::SetSiblingIndex(std::size_t index)
{
    if (GetIsDestroyed())
        return;
    Family&    family = GetFamily();
    const auto from   = family.begin() + static_cast<std::ptrdiff_t>(GetSiblingIndex());
    // The family contains at least this object, so size() - 1 can't wrap around.
    const auto to     = family.begin() + static_cast<std::ptrdiff_t>(std::min(index, family.size() - 1));
    // Shifts only the siblings in between. In A B C D, moving A to 2 gives B C A D, and moving D
    // to 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    Hooks::Get().OnTreeChanged();
}

void GameObject::SetAsLastSibling()
{
    SetSiblingIndex(std::numeric_limits<std::size_t>::max());
}

bool GameObject::GetIsBelow(const GameObject& ancestor) const
{
    for (const GameObject* object = this; object; object = object->m_Parent)
        if (object == &ancestor)
            return true;
    return false;
}

GameObject* GameObject::FindPath(std::string_view path) const
{
    const std::size_t      slash = path.find('/');
    const std::string_view name  = path.substr(0, slash);
    for (const std::unique_ptr<GameObject>& child : m_Children)
        if (child->m_Name == name)
        {
            if (slash == std::string_view::npos)
                return child.get();
            // If the rest of the path isn't here, a later sibling of the same name may have it.
            if (GameObject* found = child->FindPath(path.substr(slash + 1)))
                return found;
        }
    return nullptr;
}

// Depth first and including inactive objects: a match below the first child comes before the
// second child itself.
GameObject* GameObject::FindBelow(std::string_view name) const
{
    for (const std::unique_ptr<GameObject>& child : m_Children)
    {
        if (child->m_Name == name)
            return child.get();
        if (GameObject* found = child->FindBelow(name))
            return found;
    }
    return nullptr;
}

std::vector<GameObject*> GameObject::GetAllRoots()
{
    std::vector<GameObject*> roots = Scenes::Get().GetKept().GetRoots();
    for (const Scene* scene : Scenes::Get().GetLoaded())
        for (GameObject* root : scene->GetRoots())
            roots.push_back(root);
    return roots;
}

// A single name is searched at any depth, while a path such as "Stadium/Lights" must begin with a
// root. FindPath may return an inactive object; then the search goes on with the next root.
GameObject* GameObject::Find(std::string_view nameOrPath)
{
    const std::size_t      slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    for (GameObject* root : GetAllRoots())
    {
        GameObject* found = nullptr;
        if (slash == std::string_view::npos)
            found = root->m_Name == first ? root : root->FindActiveBelow(first);
        else if (root->m_Name == first)
            found = root->FindPath(nameOrPath.substr(slash + 1));
        if (found && found->m_IsActiveInScene)
            return found;
    }
    return nullptr;
}

GameObject* GameObject::FindActiveBelow(std::string_view name) const
{
    for (const std::unique_ptr<GameObject>& child : m_Children)
    {
        // Nothing below an inactive object is active, so the whole branch is skipped.
        if (!child->m_IsActiveInScene)
            continue;
        if (child->m_Name == name)
            return child.get();
        if (GameObject* found = child->FindActiveBelow(name))
            return found;
    }
    return nullptr;
}

std::vector<GameObject*> GameObject::FindTagged(std::string_view tag)
{
    std::vector<GameObject*>               found;
    const std::function<void(GameObject&)> visit = [&](GameObject& object) {
        if (!object.m_IsActiveInScene)
            return;
        if (object.m_Tag == tag)
            found.push_back(&object);
        for (const std::unique_ptr<GameObject>& child : object.m_Children)
            visit(*child);
    };
    for (GameObject* root : GetAllRoots())
        visit(*root);
    return found;
}

Component* GameObject::Add(const Type& type)
{
    std::unique_ptr<Object> made = type.MakeObject();
    if (!made)
    {
        Log::Error("\"" + m_Name + "\" gets no " + type.GetFullName() + ": that is no component which can be made.");
        return nullptr;
    }

    std::unique_ptr<Component> component(static_cast<Component*>(made.release()));
    // Set before Wake, because hooks use the object and the type.
    component->m_GameObject = this;
    component->m_Type       = &type;
    Component* added        = component.get();
    m_Components.push_back(std::move(component));
    Hooks::Get().Wake(*this);
    return added;
}

void GameObject::Remove(Component& component)
{
    if (component.GetIsDestroyed())
        return;

    Hooks::Get().SleepComponent(component);
    component.StopAllRoutines();
    component.Forget();
    // Searched only now, because a disable hook may have changed the list or removed this
    // component already.
    const auto found = std::ranges::find(m_Components, &component, &std::unique_ptr<Component>::get);
    if (found == m_Components.end())
        return;
    std::unique_ptr<Component> removed = std::move(*found);
    m_Components.erase(found);
    Hooks::Get().Bury(std::move(removed));
}

void GameObject::Send(std::string_view method, const MessageArgument& argument)
{
    // Copied, because a receiver may add or remove components.
    std::vector<Handle<Component>> receivers;
    for (const std::unique_ptr<Component>& component : m_Components)
        if (component->GetType().FindMethod(method))
            receivers.push_back(component.get());
    // A receiver that an earlier one destroyed is skipped, and one added meanwhile gets nothing.
    for (const Handle<Component>& receiver : receivers)
        if (Component* component = receiver.Get())
            component->GetType().FindMethod(method)->call(dynamic_cast<void*>(component), argument);
}

void GameObject::SendUpwards(std::string_view method, const MessageArgument& argument)
{
    // The line is fixed before the first call, so a receiver that moves the object doesn't change
    // who gets the message. It starts with this object and ends with the root.
    std::vector<Handle<GameObject>> line;
    for (GameObject* object = this; object; object = object->m_Parent)
        line.push_back(object);
    for (const Handle<GameObject>& object : line)
        if (GameObject* receiver = object.Get())
            receiver->Send(method, argument);
}
