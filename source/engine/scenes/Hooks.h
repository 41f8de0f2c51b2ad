#pragma once

#include "engine/Handle.h"
#include "engine/Service.h"

#include <array>
#include <memory>
#include <vector>

class Component;
class GameObject;

// The hooks of components, in the order of Type::GetHasHook.
enum class Hook { Create, Enable, Start, Step, Frame, LateFrame, Disable, Destroy };

// Runs the hooks of all components: by their class's order number, then by their place in the tree.
class Hooks : public Service<Hooks>
{
public:
    // While it exists, new objects stay inactive, so that their fields can be set. At the end of the outermost one, they become
    // active together: first all create hooks, then all enable hooks.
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

    // Call it after a change in the tree, so that hooks are sorted again before the next pass.
    void OnTreeChanged() { m_IsOrderOld = true; }

private:
    friend class Engine;
    friend class GameObject;
    friend class Component;
    friend class Scenes;

    // For objects that become active: runs create hooks where necessary, and enable hooks.
    void Wake(GameObject& tree);
    void WakeTogether(const std::vector<GameObject*>& trees);
    void WakeComponent(Component& component);
    void Sleep(GameObject& tree) { SleepTogether({ &tree }); }
    void SleepTogether(const std::vector<GameObject*>& trees);
    void SleepComponent(Component& component);
    // Call it at the end of the game: new objects then stay inactive.
    void BeginEnding() { m_IsEnding = true; }

    void RunStarts();
    void RunStep() { RunPass(Hook::Step); }
    void RunFrame() { RunPass(Hook::Frame); }
    void RunLateFrame() { RunPass(Hook::LateFrame); }

    // Keeps destroyed objects in memory until the end of the frame, because their code may still be running.
    void Bury(std::unique_ptr<GameObject> object);
    void Bury(std::unique_ptr<Component> component);
    void RunDestroyHooks(const std::vector<GameObject*>& trees, std::vector<Component*> components = {});
    void RunDestroyHooksOfBuried();
    void EmptyGraves();

    void        RunPass(Hook hook);
    void        Call(Component& component, Hook hook);
    void        SortPasses();
    static void NumberComponents();                         // numbers active components in tree order
    static void Sort(std::vector<Component*>& components);  // by class order, then by these numbers

    // The step, frame or late hooks of active components. An entry becomes null if its component is removed during the pass.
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
    std::vector<Handle<GameObject>>          m_Asleep;  // roots of objects that are being created
    int                                      m_BuildingDepth = 0;
    bool                                     m_IsOrderOld    = false;
    bool                                     m_IsEnding      = false;
};
