#pragma once

#include "engine/Handle.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/Component.h"
#include "engine/scenes/Transform.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Scene;

// A layer groups objects for drawing, light and collisions. Content can add names; these always exist.
inline constexpr int DefaultLayer = 0;
inline constexpr int UiLayer      = 5;

// A node of a scene: a name, a place, children, and components with its behaviour. Created by GameObject::Create, scenes and
// templates; ended by Destroy.
class GameObject final : public Object
{
public:
    // A new active object without components, in the active scene or below a parent.
    static GameObject& Create(std::string_view name, GameObject* parent = nullptr);

    // Copies a whole tree, below a parent or as a root of the active scene. References within the tree change to the copy.
    GameObject& Clone(GameObject* parent = nullptr) const;

    // Immediately deactivates it, and removes it from handles, searches and its parent. Destroy hooks run at the end of the
    // frame, when its memory is freed, so the calling code can still finish.
    void Destroy();
    void DestroyAfter(float seconds);  // in scaled game time
    void DestroyNow();                 // runs its destroy hooks immediately; never call it from its own methods
    void KeepAcrossScenes();

    ~GameObject() override;

    const std::string& GetName() const { return m_Name; }
    void               SetName(std::string_view name) { m_Name = name; }
    const std::string& GetTag() const { return m_Tag; }
    void               SetTag(std::string_view tag) { m_Tag = tag; }
    int                GetLayer() const { return m_Layer; }
    void               SetLayer(int layer) { m_Layer = layer; }
    void               SetLayerOfTree(int layer);

    // Takes effect immediately: enable or disable hooks run inside the call, and routines of its components end.
    void SetActive(bool isActive);
    bool GetIsActive() const { return m_IsActive; }                // only its own switch
    bool GetIsActiveInScene() const { return m_IsActiveInScene; }  // its own switch and those of all ancestors

    Transform&       GetTransform() { return m_Transform; }
    const Transform& GetTransform() const { return m_Transform; }
    Scene*           GetScene() const { return m_Parent ? m_Parent->GetScene() : m_Scene; }

    // Tree
    GameObject*              GetParent() const { return m_Parent; }
    void                     SetParent(GameObject* parent, bool keepsWorldPlace = true);
    std::size_t              GetChildCount() const { return m_Children.size(); }
    GameObject*              GetChild(std::size_t index) const;  // null beyond the last
    std::vector<GameObject*> GetChildren() const;                // a copy, so that the tree can change during a loop
    std::size_t              GetSiblingIndex() const;
    void                     SetSiblingIndex(std::size_t index);  // higher numbers mean the last
    void                     SetAsFirstSibling() { SetSiblingIndex(0); }
    void                     SetAsLastSibling();
    bool                     GetIsBelow(const GameObject& ancestor) const;  // also true for the object itself

    // Searches children by path: "Panel/Title", including inactive ones. Null if there is no such path.
    GameObject*                     FindPath(std::string_view path) const;
    // Searches all descendants, including inactive ones, and returns the first in tree order; never the object itself.
    GameObject*                     FindBelow(std::string_view name) const;
    // Searches all active objects, by name or by path from a root.
    static GameObject*              Find(std::string_view nameOrPath);
    static std::vector<GameObject*> FindTagged(std::string_view tag);
    static std::vector<GameObject*> GetAllRoots();  // in all loaded scenes, kept objects first

    // Components. T may also be a base class or an interface.
    template <class T>
    T&         Add();
    Component* Add(const Type& type);  // null if the type isn't a component
    template <class T>
    T* Get() const;
    template <class T>
    T& GetOrAdd();
    template <class T>
    std::vector<T*> GetAll() const;
    template <class T>
    T* GetInParents() const;  // starts with the object itself
    template <class T>
    T* GetBelow(bool includesInactive = false) const;  // starts with the object itself
    template <class T>
    std::vector<T*>                                GetAllBelow(bool includesInactive = false) const;  // itself first
    const std::vector<std::unique_ptr<Component>>& GetComponents() const { return m_Components; }
    void                                           Remove(Component& component);  // like Destroy, for one component

    // All loaded ones, including those of kept objects, in tree order.
    template <class T>
    static std::vector<T*> FindAll(bool includesInactive = false);
    template <class T>
    static T* FindFirst(bool includesInactive = false);

    // Calls the reflected method of this name on all components of this object, or also on those of all ancestors. It is no
    // error if there is none.
    void Send(std::string_view method, const MessageArgument& argument = {});
    void SendUpwards(std::string_view method, const MessageArgument& argument = {});

private:
    friend class Hooks;
    friend class Scene;
    friend class Scenes;
    friend class SceneReader;

    using Family = std::vector<std::unique_ptr<GameObject>>;

    explicit GameObject(std::string_view name);

    // Sets whether this object and its enabled descendants count as active.
    void MarkAwake();
    void MarkAsleep();

    void                        ForgetTree();  // sets all handles into the tree to null
    Family&                     GetFamily();   // the list that contains this object
    std::unique_ptr<GameObject> Take();        // removes it from that list

    template <class T>
    void        CollectBelow(std::vector<T*>& found, bool includesInactive, bool onlyFirst) const;
    GameObject* FindActiveBelow(std::string_view name) const;

    std::string m_Name;
    std::string m_Tag;
    int         m_Layer           = DefaultLayer;
    bool        m_IsActive        = true;
    bool        m_IsActiveInScene = false;
    bool        m_IsDying         = false;  // its disable hooks can't activate it again

    Scene*                                  m_Scene  = nullptr;  // only for roots
    GameObject*                             m_Parent = nullptr;
    Family                                  m_Children;
    std::vector<std::unique_ptr<Component>> m_Components;
    Transform                               m_Transform;
};

template <class T>
T& GameObject::Add()
{
    return static_cast<T&>(*Add(Type::Of<T>()));
}

template <class T>
T* GameObject::Get() const
{
    for (const std::unique_ptr<Component>& component : m_Components)
        if (T* found = dynamic_cast<T*>(component.get()))
            return found;
    return nullptr;
}

template <class T>
T& GameObject::GetOrAdd()
{
    T* found = Get<T>();
    return found ? *found : Add<T>();
}

template <class T>
std::vector<T*> GameObject::GetAll() const
{
    std::vector<T*> found;
    for (const std::unique_ptr<Component>& component : m_Components)
        if (T* one = dynamic_cast<T*>(component.get()))
            found.push_back(one);
    return found;
}

template <class T>
T* GameObject::GetInParents() const
{
    for (const GameObject* object = this; object; object = object->m_Parent)
        if (T* found = object->Get<T>())
            return found;
    return nullptr;
}

template <class T>
T* GameObject::GetBelow(bool includesInactive) const
{
    std::vector<T*> found;
    CollectBelow(found, includesInactive, true);
    return found.empty() ? nullptr : found.front();
}

template <class T>
std::vector<T*> GameObject::GetAllBelow(bool includesInactive) const
{
    std::vector<T*> found;
    CollectBelow(found, includesInactive, false);
    return found;
}

template <class T>
std::vector<T*> GameObject::FindAll(bool includesInactive)
{
    std::vector<T*> found;
    for (const GameObject* root : GetAllRoots())
        root->CollectBelow(found, includesInactive, false);
    return found;
}

template <class T>
T* GameObject::FindFirst(bool includesInactive)
{
    for (const GameObject* root : GetAllRoots())
        if (T* found = root->GetBelow<T>(includesInactive))
            return found;
    return nullptr;
}

template <class T>
void GameObject::CollectBelow(std::vector<T*>& found, bool includesInactive, bool onlyFirst) const
{
    if (!includesInactive && !m_IsActiveInScene)
        return;
    for (const std::unique_ptr<Component>& component : m_Components)
        if (T* one = dynamic_cast<T*>(component.get()))
            found.push_back(one);
    for (const std::unique_ptr<GameObject>& child : m_Children)
    {
        if (onlyFirst && !found.empty())
            return;
        child->CollectBelow(found, includesInactive, onlyFirst);
    }
}

template <class T>
T* Component::GetComponent() const
{
    return GetGameObject().Get<T>();
}
