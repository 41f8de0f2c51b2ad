#include "engine/scenes/Hooks.h"

#include "engine/Log.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"

#include <algorithm>
#include <unordered_map>

namespace
{
using Members = std::vector<Handle<Component>>;

// In tree order, from objects that are awake.
void CollectAwake(const GameObject& object, Members& found)
{
    if (!object.GetIsActiveInScene())
        return;
    for (const std::unique_ptr<Component>& component : object.GetComponents())
        found.push_back(component.get());
    for (std::size_t i = 0; i < object.GetChildCount(); ++i)
        CollectAwake(*object.GetChild(i), found);
}

void SortByClassOrder(Members& components)
{
    std::ranges::stable_sort(components, {},
                             [](const Handle<Component>& component) { return component.Get()->GetType().GetHookOrder(); });
}

bool GetIsBelowAny(const GameObject& object, const std::vector<GameObject*>& trees)
{
    return std::ranges::any_of(trees, [&](const GameObject* tree) { return object.GetIsBelow(*tree); });
}

const char* GetHookName(Hook hook)
{
    constexpr std::array Names{ "create", "enable", "start", "step", "frame", "late frame", "disable", "destroy" };
    return Names[static_cast<std::size_t>(hook)];
}
}

Hooks::Hooks()  = default;
Hooks::~Hooks() = default;

Hooks::Building::Building()
{
    ++Hooks::Get().m_BuildingDepth;
}

Hooks::Building::~Building()
{
    Hooks& hooks = Hooks::Get();
    if (--hooks.m_BuildingDepth > 0)
        return;

    std::vector<GameObject*> trees;
    for (const Handle<GameObject>& object : std::exchange(hooks.m_Asleep, {}))
        if (GameObject* tree = object.Get(); tree && !GetIsBelowAny(*tree, trees))
            trees.push_back(tree);
    hooks.WakeTogether(trees);
}

void Hooks::Wake(GameObject& tree)
{
    // Code that goes on after it has destroyed its own object may still show it or give it components.
    if (tree.GetIsDestroyed())
        return;
    if (m_BuildingDepth > 0)
        m_Asleep.push_back(&tree);
    else
        WakeTogether({ &tree });
}

void Hooks::WakeTogether(const std::vector<GameObject*>& trees)
{
    Members members;
    for (GameObject* tree : trees)
        if (tree->m_IsActive && (!tree->m_Parent || tree->m_Parent->m_IsActiveInScene))
        {
            tree->MarkAwake();
            CollectAwake(*tree, members);
        }
    SortByClassOrder(members);

    // Any hook may destroy, hide or switch off what comes after it.
    for (const Handle<Component>& member : members)
    {
        Component* component = member.Get();
        if (!component || component->m_IsCreated || !component->m_GameObject->m_IsActiveInScene)
            continue;
        component->m_IsCreated = true;
        Call(*component, Hook::Create);
    }
    for (const Handle<Component>& member : members)
        if (Component* component = member.Get())
            WakeComponent(*component);
}

void Hooks::WakeComponent(Component& component)
{
    if (component.m_IsLive || !component.m_IsCreated || !component.m_IsEnabled || !component.m_GameObject->m_IsActiveInScene)
        return;

    component.m_IsLive = true;
    if (!component.m_IsStarted)
        m_WaitingForStart.push_back(&component);
    for (const Hook hook : { Hook::Step, Hook::Frame, Hook::LateFrame })
        if (component.GetType().GetHasHook(static_cast<unsigned>(hook)))
        {
            GetPass(hook).components.push_back(&component);
            m_IsOrderOld = true;
        }
    Call(component, Hook::Enable);
}

void Hooks::Sleep(GameObject& tree)
{
    if (!tree.m_IsActiveInScene)
        return;

    Members members;
    CollectAwake(tree, members);
    tree.MarkAsleep();
    for (const Handle<Component>& member : members)
        if (Component* component = member.Get())
        {
            SleepComponent(*component);
            if (member.Get())
                component->StopAllRoutines();
        }
}

void Hooks::SleepComponent(Component& component)
{
    if (!component.m_IsLive)
        return;

    component.m_IsLive = false;
    for (Pass& pass : m_Passes)
    {
        const auto found = std::ranges::find(pass.components, &component);
        if (found == pass.components.end())
            continue;
        if (pass.isRunning)
            *found = nullptr;
        else
            pass.components.erase(found);
    }
    Call(component, Hook::Disable);
}

void Hooks::RunStarts()
{
    // A start hook may make objects that start in this same pass.
    while (!m_WaitingForStart.empty())
    {
        Members members = std::exchange(m_WaitingForStart, {});
        std::erase_if(members, [](const Handle<Component>& member) { return !member; });
        SortByClassOrder(members);
        for (const Handle<Component>& member : members)
        {
            // Whoever was switched off meanwhile waits again from his next enable on.
            Component* component = member.Get();
            if (!component || !component->m_IsLive || component->m_IsStarted)
                continue;
            component->m_IsStarted = true;
            Call(*component, Hook::Start);
        }
    }
}

void Hooks::RunPass(Hook hook)
{
    if (std::exchange(m_IsOrderOld, false))
        SortPasses();

    Pass& pass     = GetPass(hook);
    pass.isRunning = true;
    // Components that join now have their first turn in the next pass.
    const std::size_t count = pass.components.size();
    for (std::size_t i = 0; i < count; ++i)
        if (Component* component = pass.components[i]; component && component->m_IsStarted)
            Call(*component, hook);
    pass.isRunning = false;
    std::erase(pass.components, nullptr);
}

void Hooks::SortPasses()
{
    std::unordered_map<const Component*, int>    places;
    const std::function<void(const GameObject&)> number = [&](const GameObject& object) {
        for (const std::unique_ptr<Component>& component : object.GetComponents())
            places.emplace(component.get(), static_cast<int>(places.size()));
        for (std::size_t i = 0; i < object.GetChildCount(); ++i)
            number(*object.GetChild(i));
    };
    for (const GameObject* root : GameObject::GetAllRoots())
        number(*root);
    for (Pass& pass : m_Passes)
        if (!pass.isRunning)
            std::ranges::sort(pass.components, {}, [&](const Component* component) {
                return std::pair(component->GetType().GetHookOrder(), places[component]);
            });
}

void Hooks::Call(Component& component, Hook hook)
{
    if (!component.GetType().GetHasHook(static_cast<unsigned>(hook)))
        return;

    try
    {
        switch (hook)
        {
        case Hook::Create: return component.OnCreate();
        case Hook::Enable: return component.OnEnable();
        case Hook::Start: return component.OnStart();
        case Hook::Step: return component.OnStep();
        case Hook::Frame: return component.OnFrame();
        case Hook::LateFrame: return component.OnLateFrame();
        case Hook::Disable: return component.OnDisable();
        case Hook::Destroy: return component.OnDestroy();
        }
    }
    catch (const std::exception& error)
    {
        Log::Error(std::string("The ") + GetHookName(hook) + " hook of " + component.GetType().GetFullName() + " on \"" +
                   component.GetGameObject().GetName() + "\" ended early: " + error.what());
    }
}

void Hooks::Bury(std::unique_ptr<GameObject> object)
{
    m_BuriedObjects.push_back(std::move(object));
}

void Hooks::Bury(std::unique_ptr<Component> component)
{
    m_BuriedComponents.push_back(std::move(component));
}

void Hooks::RunDestroyHooks(GameObject& tree)
{
    // A hook may still add to what is buried with it.
    for (std::size_t i = 0; i < tree.m_Components.size(); ++i)
        RunDestroyHook(*tree.m_Components[i]);
    for (std::size_t i = 0; i < tree.m_Children.size(); ++i)
        RunDestroyHooks(*tree.m_Children[i]);
}

void Hooks::RunDestroyHook(Component& component)
{
    // Who was never created is not taken leave of either.
    if (std::exchange(component.m_IsCreated, false))
        Call(component, Hook::Destroy);
}

void Hooks::EmptyGraves()
{
    // Destroy hooks may destroy more.
    while (!m_BuriedObjects.empty() || !m_BuriedComponents.empty())
    {
        const std::vector<std::unique_ptr<Component>>  components = std::exchange(m_BuriedComponents, {});
        const std::vector<std::unique_ptr<GameObject>> objects    = std::exchange(m_BuriedObjects, {});
        for (const std::unique_ptr<Component>& component : components)
            RunDestroyHook(*component);
        for (const std::unique_ptr<GameObject>& object : objects)
            RunDestroyHooks(*object);
    }
}
