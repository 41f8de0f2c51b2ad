/*
 * Decides when the hooks of components run and in which order. Activation marks whole trees as
 * active, then runs create hooks and after them enable hooks, and enters components in the lists
 * that the step, frame and late frame passes read. Deactivation takes them out of these lists
 * before their disable hook. Start hooks wait in a queue for RunStarts, and a pass skips
 * components that haven't started. Buried objects and components stay in memory until EmptyGraves
 * has run their destroy hooks. Hooks can change these lists while they are being read, so the
 * loops use copies, fixed counts and indexes.
 */
#include "engine/scenes/Hooks.h"

#include "engine/Attempt.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"

#include <algorithm>

namespace
{
// Plain pointers are safe, because destroyed components keep their memory until the end of the frame.
using Members = std::vector<Component*>;

// Awake leaves out an inactive object with everything below it. Destroy hooks need All, because a
// destroyed tree is already inactive.
enum class Among { Awake, All };

// In tree order.
void Collect(const GameObject& object, Among among, Members& found)
{
    if (among == Among::Awake && !object.GetIsActiveInScene())
        return;
    for (const std::unique_ptr<Component>& component : object.GetComponents())
        found.push_back(component.get());
    for (std::size_t i = 0; i < object.GetChildCount(); ++i)
        Collect(*object.GetChild(i), among, found);
}

// The sort is stable, so components with equal order numbers stay in the order in which they were
// collected.
void SortByClassOrder(Members& components)
{
    std::ranges::stable_sort(components, {}, [](const Component* component) { return component->GetType().GetHookOrder(); });
}

bool GetIsBelowAny(const GameObject& object, const std::vector<GameObject*>& trees)
{
    return std::ranges::any_of(trees, [&](const GameObject* tree) { return object.GetIsBelow(*tree); });
}

const char* GetHookName(Hook hook)
{
    // The index is the value of the hook, so these names must stay in the order of the enum.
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

    // An object below a tree that is already taken is skipped, or its components would be
    // collected twice. If a child was queued before its parent, both are taken, but WakeTogether
    // passes over the child while its parent is inactive, and the parent then wakes both.
    std::vector<GameObject*> trees;
    for (const Handle<GameObject>& object : std::exchange(hooks.m_Asleep, {}))
        if (GameObject* tree = object.Get(); tree && !GetIsBelowAny(*tree, trees))
            trees.push_back(tree);
    hooks.WakeTogether(trees);
}

void Hooks::Wake(GameObject& tree)
{
    // Code may still activate an object, or add components to it, after destroying it.
    if (tree.GetIsDestroyed() || tree.m_IsDying || m_IsEnding)
        return;
    if (m_BuildingDepth > 0)
        m_Asleep.push_back(&tree);
    else
        WakeTogether({ &tree });
}

void Hooks::WakeTogether(const std::vector<GameObject*>& trees)
{
    // All trees are marked and collected before the first hook runs, so a hook already sees the
    // other trees as active. A tree that is switched off, or is below an inactive parent, is left
    // as it is.
    Members members;
    for (GameObject* tree : trees)
        if (tree->m_IsActive && (!tree->m_Parent || tree->m_Parent->m_IsActiveInScene))
        {
            tree->MarkAwake();
            Collect(*tree, Among::Awake, members);
        }
    SortByClassOrder(members);

    // Each hook may destroy, hide or disable later ones.
    for (Component* component : members)
        if (!component->GetIsDestroyed() && component->m_GameObject->m_IsActiveInScene &&
            !std::exchange(component->m_IsCreated, true))
            Call(*component, Hook::Create);
    for (Component* component : members)
        WakeComponent(*component);
}

// Can be called repeatedly: a component that is already live, or still lacks its create hook, is
// left alone.
void Hooks::WakeComponent(Component& component)
{
    if (component.m_IsLive || !component.m_IsCreated || component.GetIsDestroyed() || !component.GetIsActiveAndEnabled())
        return;

    // Set before the enable hook runs, so that a nested call for the same component returns at
    // once.
    component.m_IsLive = true;
    // A component that was disabled before its start hook is queued again here. It may then be in
    // the queue twice, but RunStarts checks m_IsStarted, so the hook runs once.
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

void Hooks::SleepTogether(const std::vector<GameObject*>& trees)
{
    Members members;
    for (GameObject* tree : trees)
        if (tree->m_IsActiveInScene)
        {
            // Must come before MarkAsleep, because afterwards Among::Awake would find nothing in
            // this tree.
            Collect(*tree, Among::Awake, members);
            tree->MarkAsleep();
        }
    SortByClassOrder(members);

    // A hook may activate later ones again. Destroyed ones must still be removed from their lists.
    for (Component* component : members)
        if (!component->m_GameObject->m_IsActiveInScene)
        {
            SleepComponent(*component);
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
        // RunPass reads this list by index. Erasing entry 1 while it is at entry 2 would move
        // entry 3 to place 2, and the pass would miss it. So the entry only becomes null, and
        // RunPass erases it at the end.
        if (pass.isRunning)
            *found = nullptr;
        else
            pass.components.erase(found);
    }
    Call(component, Hook::Disable);
}

void Hooks::RunStarts()
{
    // A start hook may create objects whose start hooks run in this pass too.
    while (!m_WaitingForStart.empty())
    {
        // Components that were disabled meanwhile wait until they are enabled again.
        Members members;
        for (const Handle<Component>& waiting : std::exchange(m_WaitingForStart, {}))
            if (Component* component = waiting.Get())
                members.push_back(component);
        // A single component needs no order, which saves a walk through all loaded objects.
        if (members.size() > 1)
        {
            NumberComponents();
            Sort(members);
        }
        for (Component* component : members)
            if (component->m_IsLive && !std::exchange(component->m_IsStarted, true))
                Call(*component, Hook::Start);
    }
}

void Hooks::RunPass(Hook hook)
{
    // One flag serves all three lists, so they are sorted together.
    if (std::exchange(m_IsOrderOld, false))
        SortPasses();

    Pass& pass     = GetPass(hook);
    pass.isRunning = true;
    // New components are first called in the next pass.
    const std::size_t count = pass.components.size();
    // An index stays valid when an enable hook adds a component and the vector moves its memory.
    for (std::size_t i = 0; i < count; ++i)
        if (Component* component = pass.components[i]; component && component->m_IsStarted)
            Call(*component, hook);
    pass.isRunning = false;
    std::erase(pass.components, nullptr);
}

void Hooks::SortPasses()
{
    NumberComponents();
    // A running list may contain null entries, which Sort would dereference.
    for (Pass& pass : m_Passes)
        if (!pass.isRunning)
            Sort(pass.components);
}

void Hooks::NumberComponents()
{
    Members all;
    for (const GameObject* root : GameObject::GetAllRoots())
        Collect(*root, Among::Awake, all);
    for (std::size_t i = 0; i < all.size(); ++i)
        all[i]->m_PlaceInTree = static_cast<int>(i);
}

void Hooks::Sort(std::vector<Component*>& components)
{
    // Pairs compare their first values first: order -1 at place 7 comes before order 0 at place 2.
    std::ranges::stable_sort(components, {}, [](const Component* component) {
        return std::pair(component->GetType().GetHookOrder(), component->m_PlaceInTree);
    });
}

void Hooks::Call(Component& component, Hook hook)
{
    if (!component.GetType().GetHasHook(static_cast<unsigned>(hook)))
        return;

    const auto call = [&] {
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
    };
    Attempt(call, [&] {
        return std::string("The ") + GetHookName(hook) + " hook of " + component.GetType().GetFullName() + " on \"" +
               component.GetGameObject().GetName() + "\"";
    });
}

void Hooks::Bury(std::unique_ptr<GameObject> object)
{
    m_BuriedObjects.push_back(std::move(object));
}

void Hooks::Bury(std::unique_ptr<Component> component)
{
    m_BuriedComponents.push_back(std::move(component));
}

void Hooks::RunDestroyHooks(const std::vector<GameObject*>& trees, std::vector<Component*> components)
{
    for (const GameObject* tree : trees)
        Collect(*tree, Among::All, components);
    SortByClassOrder(components);

    // Components that were never created get no destroy hook.
    for (Component* component : components)
        if (std::exchange(component->m_IsCreated, false))
            Call(*component, Hook::Destroy);
}

void Hooks::RunDestroyHooksOfBuried()
{
    // Destroy hooks may destroy other objects.
    for (std::size_t objects = 0, components = 0; objects < m_BuriedObjects.size() || components < m_BuriedComponents.size();)
    {
        // The batch is copied out because hooks may add to the buried lists. With two objects
        // buried and a third added by their hooks, the next round begins at index 2 and handles
        // only the third.
        std::vector<GameObject*> trees;
        Members                  members;
        for (; objects < m_BuriedObjects.size(); ++objects)
            trees.push_back(m_BuriedObjects[objects].get());
        for (; components < m_BuriedComponents.size(); ++components)
            members.push_back(m_BuriedComponents[components].get());
        RunDestroyHooks(trees, std::move(members));
    }
}

void Hooks::EmptyGraves()
{
    // Destructors too.
    while (!m_BuriedObjects.empty() || !m_BuriedComponents.empty())
    {
        RunDestroyHooksOfBuried();
        // The lists are emptied before their contents are freed, so whatever a destructor buries
        // lands in the members and gets its own round. The locals are freed at the end of each
        // round, components before objects.
        const std::vector<std::unique_ptr<GameObject>> objects    = std::exchange(m_BuriedObjects, {});
        const std::vector<std::unique_ptr<Component>>  components = std::exchange(m_BuriedComponents, {});
    }
}
