#include "engine/scenes/Scenes.h"

#include "engine/Attempt.h"
#include "engine/Log.h"
#include "engine/files/Preferences.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Hooks.h"
#include "engine/scenes/SceneReader.h"
#include "engine/scenes/Template.h"
#include "engine/time/Scheduler.h"
#include "engine/time/SlowFrames.h"

#include <algorithm>

namespace
{
constexpr float HeldProgress = 0.9f;

std::string GetFile(std::string_view scene)
{
    return "scenes/" + std::string(scene);
}
}

Scene::Scene(std::string name)
    : m_Name(std::move(name))
{}

Scene::~Scene() = default;

std::vector<GameObject*> Scene::GetRoots() const
{
    std::vector<GameObject*> roots;
    roots.reserve(m_Roots.size());
    for (const std::unique_ptr<GameObject>& root : m_Roots)
        roots.push_back(root.get());
    return roots;
}

Scenes::Scenes() = default;

Scenes::~Scenes()
{
    Hooks& hooks = Hooks::Get();
    hooks.BeginEnding();
    while (!m_Scenes.empty())
        Close(*m_Scenes.back());

    // All kept objects are deactivated together, so that services can still find each other in their destroy hooks, instead of
    // creating new ones.
    hooks.SleepTogether(m_Kept.GetRoots());
    hooks.RunDestroyHooks(m_Kept.GetRoots());
    Empty(m_Kept);
    hooks.EmptyGraves();
}

std::shared_ptr<SceneLoad> Scenes::Add(std::string_view name, bool isOnTop)
{
    auto load       = std::make_shared<SceneLoad>();
    load->m_Name    = name;
    load->m_IsOnTop = isOnTop;
    m_Loads.push_back(load);
    return load;
}

std::shared_ptr<SceneLoad> Scenes::Load(std::string_view name)
{
    Preferences::Get().SaveNow();  // a crash in the next scene must not undo what was chosen in this one
    return Add(name, false);
}

std::shared_ptr<SceneLoad> Scenes::LoadOnTop(std::string_view name)
{
    return Add(name, true);
}

std::shared_ptr<SceneLoad> Scenes::LoadAlone(std::string_view name)
{
    const std::shared_ptr<SceneLoad> load = Load(name);
    load->m_IsAlone                       = true;
    return load;
}

void Scenes::Unload(std::string_view name)
{
    m_Unloads.emplace_back(name);
}

void Scenes::Register(std::string_view name, Builder build)
{
    m_Builders[std::string(name)] = std::move(build);
}

bool Scenes::GetExists(std::string_view name) const
{
    return m_Builders.contains(std::string(name)) || Resources::Get().GetExists(GetFile(name) + ".scene");
}

Scene* Scenes::Find(std::string_view name) const
{
    const auto found = std::ranges::find(m_Scenes, name, &Scene::GetName);
    return found != m_Scenes.end() ? found->get() : nullptr;
}

std::vector<Scene*> Scenes::GetLoaded() const
{
    std::vector<Scene*> scenes;
    for (const std::unique_ptr<Scene>& scene : m_Scenes)
        scenes.push_back(scene.get());
    return scenes;
}

bool Scenes::SetActive(std::string_view name)
{
    Scene* scene = Find(name);
    if (scene)
        m_Active = scene;
    return scene != nullptr;
}

Scene& Scenes::GetSceneForNewObjects()
{
    if (m_Building)
        return *m_Building;
    return m_Active ? *m_Active : m_Kept;
}

void Scenes::RunChanges()
{
    for (const std::string& name : std::exchange(m_Unloads, {}))
        if (Scene* scene = Find(name))
            Close(*scene);
        else
            Log::Warning("The scene \"" + name + "\" is not loaded, so it can't be unloaded.");

    std::vector<std::shared_ptr<SceneLoad>> loads = std::exchange(m_Loads, {});
    if (const auto alone = std::ranges::find_if(loads, &SceneLoad::m_IsAlone); alone != loads.end())
        loads = { *alone };
    for (const std::shared_ptr<SceneLoad>& load : loads)
    {
        load->m_Progress = HeldProgress;
        if (load->m_IsAllowed)
            Run(*load);
        if (load->m_IsAllowed)
            m_AlmostDone.push_back(load);
        else
            m_Loads.push_back(load);
    }
}

void Scenes::Run(SceneLoad& load)
{
    if (!GetExists(load.m_Name))
    {
        Log::Error("There is no scene \"" + load.m_Name + "\". What is loaded stays.");
        return;
    }

    if (!load.m_IsOnTop)
        while (!m_Scenes.empty())
            Close(*m_Scenes.back());

    const SlowFrames::Work work("scene", load.m_Name);
    Scene&                 scene = *m_Scenes.emplace_back(std::make_unique<Scene>(load.m_Name));
    {
        const Hooks::Building building;
        m_Building = &scene;
        Attempt([&] { Build(load.m_Name); }, "Building the scene " + load.m_Name);
        // Objects created by create hooks belong to the active scene, or to this one if it is about to become active.
        m_Building = load.m_IsOnTop && m_Active ? nullptr : &scene;
    }
    m_Building = nullptr;
    if (!load.m_IsOnTop || !m_Active)
        m_Active = &scene;
    Attempt([&] { onLoaded.Call(load.m_Name); }, "The notice that " + load.m_Name + " is loaded");
}

void Scenes::Build(const std::string& name)
{
    if (const auto builder = m_Builders.find(name); builder != m_Builders.end())
        builder->second();
    else if (const std::shared_ptr<Template> file = Resources::Get().Load<Template>(GetFile(name)))
        SceneReader::Build(file->GetPlan());
}

bool Scenes::FinishLoads()
{
    const std::vector<std::shared_ptr<SceneLoad>> finished = std::exchange(m_AlmostDone, {});
    for (const std::shared_ptr<SceneLoad>& load : finished)
    {
        load->m_Progress = 1;
        load->m_IsDone   = true;
    }
    return !finished.empty();
}

void Scenes::Empty(Scene& scene)
{
    Hooks& hooks = Hooks::Get();
    hooks.SleepTogether(scene.GetRoots());
    // Destroy hooks run now, because at the end of the frame they would damage the next scene.
    do
    {
        while (!scene.m_Roots.empty())
            scene.m_Roots.front()->Destroy();
        hooks.RunDestroyHooksOfBuried();
    } while (!scene.m_Roots.empty());
    Scheduler::Get().StopOrphans();
}

void Scenes::Close(Scene& scene)
{
    const std::string name = scene.GetName();
    Empty(scene);

    if (m_Active == &scene)
        m_Active = nullptr;
    std::erase_if(m_Scenes, [&](const std::unique_ptr<Scene>& one) { return one.get() == &scene; });
    if (!m_Active && !m_Scenes.empty())
        m_Active = m_Scenes.front().get();
    Attempt([&] { onUnloaded.Call(name); }, "The notice that " + name + " is unloaded");
}
