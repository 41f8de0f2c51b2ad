#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/Component.h"

#include <map>
#include <set>
#include <string>

class AbstractResuableUI;
class IUIStateMachine;

// Owns the overlays of the game, one of each class:
//
//     ResuableUIContainer::Show<ToastView>()->UpdateMessage("Name saved.");
//
// The first call creates the overlay from content/UI/Resuable/ToastView.scene; without that file it gets a simple look from its
// fields. If the scene has an object with the class name on its UI layer, that is used instead.
class ResuableUIContainer : public Component
{
    REFLECTED(ResuableUIContainer);

public:
    // Called with the class name of every overlay that should be shown.
    static inline Listeners<const std::string&> onShowReusableUI;

    // Overlays get the first state machine of a scene.
    static void             CreateInstance(IUIStateMachine& machine);
    static IUIStateMachine* GetStateMachine() { return Instance().m_StateMachine.Get(); }  // null between scenes

    // Creates the overlay without showing it. Null if there is no such component.
    template <class T>
    static T* Get()
    {
        return dynamic_cast<T*>(Instance().Find(Type::Of<T>()));
    }
    template <class T>
    static T* Show()
    {
        return dynamic_cast<T*>(Instance().ShowOne(Type::Of<T>()));
    }
    template <class T>
    static void Hide()
    {
        Instance().HideOne(Type::Of<T>().GetName());
    }
    static void Hide(const AbstractResuableUI& overlay);
    // Those that a change of the scene would end too.
    static void HideAllOfScene();

    // Finds it by its class name, for scene files.
    static AbstractResuableUI* Show(const std::string& name);

    template <class T>
    static void Destroy()
    {
        Instance().DestroyOne(Type::Of<T>().GetName());
    }
    template <class T>
    static bool GetIsShown()
    {
        return Instance().m_CurrentAliveUIHash.contains(Type::Of<T>().GetName());
    }

protected:
    void OnCreate() override;

private:
    using Registry = std::map<std::string, Handle<AbstractResuableUI>, std::less<>>;

    static ResuableUIContainer& Instance();

    AbstractResuableUI* Find(const Type& type);
    AbstractResuableUI* Make(const Type& type);
    AbstractResuableUI* ShowOne(const Type& type);
    void                HideOne(const std::string& name);
    void                DestroyOne(const std::string& name);
    void                OnHidden(const std::string& name);
    void                GiveCanvas(AbstractResuableUI& overlay);
    GameObject&         GetSceneCanvas();
    Routine             CollectPlaced();
    void                OnSceneLoaded(const std::string& scene);
    void                OnSceneUnloaded(const std::string& scene);

    static inline Handle<ResuableUIContainer> s_Instance;

    Registry                m_ResuableUITable;
    std::set<std::string>   m_CurrentAliveUIHash;  // names of the overlays that are shown
    Handle<IUIStateMachine> m_StateMachine;
    Handle<GameObject>      m_ResuableUICanvas;  // belongs to the scene; this component's own canvas outlives scenes
};
