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

// Keeps the overlays of the whole game, one of each class:
//
//     ResuableUIContainer::Show<ToastView>()->UpdateMessage("Name saved.");
//
// The first call makes it, of content/UI/Resuable/ToastView.scene; without that file it gets a plain look from its fields.
// One that a scene has placed on its UI layer, under its class name, is taken instead.
class ResuableUIContainer : public Component
{
    REFLECTED(ResuableUIContainer);

public:
    // The class name of every overlay that somebody wanted to show.
    static inline Listeners<const std::string&> onShowReusableUI;

    // The first machine of a scene is the one that its overlays know.
    static void             CreateInstance(IUIStateMachine& machine);
    static IUIStateMachine* GetStateMachine() { return Instance().m_StateMachine.Get(); }  // none between scenes

    // Without showing it. None if there is no such component.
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

    // By its class name, for scene files.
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
    std::set<std::string>   m_CurrentAliveUIHash;  // names of those that count as shown
    Handle<IUIStateMachine> m_StateMachine;
    Handle<GameObject>      m_ResuableUICanvas;  // of the scene; its own object is the canvas that outlives scenes
};
