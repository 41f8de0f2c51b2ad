#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class GameObject;

// Objects that are loaded and unloaded together.
class Scene
{
public:
    explicit Scene(std::string name);
    ~Scene();

    const std::string&       GetName() const { return m_Name; }
    std::vector<GameObject*> GetRoots() const;

private:
    friend class GameObject;
    friend class Scenes;

    std::string                              m_Name;
    std::vector<std::unique_ptr<GameObject>> m_Roots;
};

// A scene that is being loaded. Hold stops it at progress 0.9 until Allow is called.
class SceneLoad
{
public:
    float GetProgress() const { return m_Progress; }
    bool  GetIsDone() const { return m_IsDone; }  // true after the new scene's start hooks
    void  Hold() { m_IsAllowed = false; }
    void  Allow() { m_IsAllowed = true; }

private:
    friend class Scenes;

    std::string m_Name;
    bool        m_IsOnTop   = false;
    bool        m_IsAlone   = false;
    bool        m_IsAllowed = true;
    bool        m_IsDone    = false;
    float       m_Progress  = 0;
};

// The loaded scenes. A change happens at the start of a frame, in this order: the old scene's disable hooks and routines, its
// destroy hooks, "unloaded", the new scene's objects and fields, create hooks, enable hooks, active, "loaded", start hooks,
// done.
class Scenes : public Service<Scenes>
{
public:
    Scenes();
    ~Scenes();

    // Replaces the loaded scenes; kept objects stay. If there is no such scene, the log says so, the old scenes stay, and the
    // load is done.
    std::shared_ptr<SceneLoad> Load(std::string_view name);
    std::shared_ptr<SceneLoad> LoadOnTop(std::string_view name);  // doesn't become the active scene
    // For a game that begins anew: drops all other loads that are waiting, or are asked for in the same frame.
    std::shared_ptr<SceneLoad> LoadAlone(std::string_view name);
    void                       Unload(std::string_view name);

    bool                GetExists(std::string_view name) const;
    Scene*              GetActive() const { return m_Active; }
    bool                SetActive(std::string_view name);
    Scene*              Find(std::string_view name) const;  // only loaded ones
    std::vector<Scene*> GetLoaded() const;
    Scene&              GetKept() { return m_Kept; }  // objects that outlive scene changes

    // For tests and tools: creates a scene by code, instead of from a file of content/scenes.
    using Builder = std::function<void()>;
    void Register(std::string_view name, Builder build);

    Listeners<const std::string&> onLoaded;
    Listeners<const std::string&> onUnloaded;

private:
    friend class Engine;
    friend class GameObject;

    // The engine calls these two at the start of a frame, and the start hooks in between.
    void RunChanges();
    bool FinishLoads();  // true if there was one

    std::shared_ptr<SceneLoad> Add(std::string_view name, bool isOnTop);
    void                       Run(SceneLoad& load);
    void                       Build(const std::string& name);  // fills the newest scene
    void                       Close(Scene& scene);
    static void                Empty(Scene& scene);
    Scene&                     GetSceneForNewObjects();

    Scene                                    m_Kept{ "Kept" };
    std::vector<std::unique_ptr<Scene>>      m_Scenes;
    Scene*                                   m_Active   = nullptr;
    Scene*                                   m_Building = nullptr;  // the scene for new objects, while a scene is created
    std::vector<std::shared_ptr<SceneLoad>>  m_Loads;
    std::vector<std::shared_ptr<SceneLoad>>  m_AlmostDone;  // only waiting for their start hooks
    std::vector<std::string>                 m_Unloads;
    std::unordered_map<std::string, Builder> m_Builders;
};
