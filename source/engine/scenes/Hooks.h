#pragma once

#include "engine/Handle.h"
#include "engine/Service.h"

#include <array>
#include <memory>
#include <vector>

class Component;
class GameObject;

// The hooks of components, in the order in which Type::GetHasHook knows them.
enum class Hook { Create, Enable, Start, Step, Frame, LateFrame, Disable, Destroy };

// Runs the hooks of all components: by their class's order number, then by their place in the tree.
class Hooks : public Service<Hooks>
{
public:
    // While one lives, new objects sleep: fields can be filled in peace. At the end of the outermost one they wake
    // together: every create hook, then every enable hook.
    class Building
    {
    public:
        Building();
        ~Building();
        Building(const Building&)            = delete;
        Building& operator=(const Building&) = delete;
    };

    Hooks();
    ~Hooks();

    // After a change in the tree, hooks find their new order before the next pass.
    void OnTreeChanged() { m_IsOrderOld = true; }

private:
    friend class Engine;
    friend class GameObject;
    friend class Component;
    friend class Scenes;

    // Objects that become active: creates what was never created, enables what is switched on.
    void Wake(GameObject& tree);
    void WakeTogether(const std::vector<GameObject*>& trees);
    void WakeComponent(Component& component);
    void Sleep(GameObject& tree) { SleepTogether({ &tree }); }
    void SleepTogether(const std::vector<GameObject*>& trees);
    void SleepComponent(Component& component);
    // At the end of the game: what is made from now on never wakes.
    void BeginEnding() { m_IsEnding = true; }

    void RunStarts();
    void RunStep() { RunPass(Hook::Step); }
    void RunFrame() { RunPass(Hook::Frame); }
    void RunLateFrame() { RunPass(Hook::LateFrame); }

    // Destroyed ones keep their memory until the end of the frame: running code may still be inside them.
    void Bury(std::unique_ptr<GameObject> object);
    void Bury(std::unique_ptr<Component> component);
    void RunDestroyHooks(const std::vector<GameObject*>& trees, std::vector<Component*> components = {});
    void RunDestroyHooksOfBuried();
    void EmptyGraves();

    void        RunPass(Hook hook);
    void        Call(Component& component, Hook hook);
    void        SortPasses();
    static void NumberComponents();                         // those that are awake, in tree order
    static void Sort(std::vector<Component*>& components);  // by class order, then by those numbers

    // Step, frame and late hooks of live components. A null was taken off while its list ran.
    struct Pass
    {
        std::vector<Component*> components;
        bool                    isRunning = false;
    };
    Pass& GetPass(Hook hook) { return m_Passes[static_cast<std::size_t>(hook) - static_cast<std::size_t>(Hook::Step)]; }

    std::array<Pass, 3>                      m_Passes;
    std::vector<Handle<Component>>           m_WaitingForStart;
    std::vector<std::unique_ptr<GameObject>> m_BuriedObjects;
    std::vector<std::unique_ptr<Component>>  m_BuriedComponents;
    std::vector<Handle<GameObject>>          m_Asleep;  // roots of what is being built
    int                                      m_BuildingDepth = 0;
    bool                                     m_IsOrderOld    = false;
    bool                                     m_IsEnding      = false;
};
