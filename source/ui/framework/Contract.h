#pragma once

#include "core/util/Observable.h"
#include "engine/Handle.h"
#include "engine/time/Ease.h"

#include <functional>
#include <typeindex>
#include <utility>
#include <vector>

class GameObject;
class IUIStateMachine;

// The interfaces of screens, overlays and state machines. Their base classes are in the same folder.

// A screen of a state machine.
class IUIState
{
public:
    virtual ~IUIState() = default;

    virtual bool isInitialState() const = 0;  // the first screen, from which the back key doesn't lead to another one
    virtual bool isStackable() const    = 0;  // the back key can return to it
    virtual bool overrideBack() const   = 0;  // ignores the back key

    virtual void Init(IUIStateMachine& machine) = 0;
    virtual void Show()                         = 0;
    virtual void Hide()                         = 0;
    virtual void Tick()                         = 0;  // called in each frame while it is the current screen
};

// Shows one of its screens at a time, and remembers the way back.
class IUIStateMachine
{
public:
    virtual ~IUIStateMachine() = default;

    virtual IUIState* CurrentState() const = 0;  // null before the first switch

    // Called with the new screen, just before it is shown.
    virtual Observable<Handle<IUIState>>& stateChangeObservable() = 0;

    virtual void InitializeStateMachine() = 0;

    // Returns the new screen, which may have to wait for an animation. Null, with a message in the log, if there is no such
    // screen.
    template <class T>
    T* SwitchState()
    {
        return SwitchState<T>([](T&) {});
    }

    // `prepare` tells the screen what to show.
    template <class T, class Prepare>
    T* SwitchState(const Prepare& prepare)
    {
        T* state = GetStateOfType<T>();
        if (state)
            prepare(*state);
        SwitchTo(state, typeid(T));
        return state;
    }

    virtual void OnClickBack() = 0;

    // The first one in the order of the scene, including subclasses. Null before the machine is initialised.
    template <class T>
    T* GetStateOfType()
    {
        for (const Handle<IUIState>& state : GetStates())
            if (T* found = dynamic_cast<T*>(state.Get()))
                return found;
        return dynamic_cast<T*>(MakeState(typeid(T)));
    }

    virtual IUIState* GetPreviousState() const = 0;  // the screen to which the back key leads; null if it leaves the machine

protected:
    virtual const std::vector<Handle<IUIState>>& GetStates() const                                 = 0;
    virtual IUIState*                            MakeState(std::type_index wanted)                 = 0;  // null if it can't
    virtual void                                 SwitchTo(IUIState* state, std::type_index wanted) = 0;
};

enum class AnimationType {
    Fade,
    Scale,
    MoveLeft,  // from that side, or to it
    MoveRight,
    MoveTop,
    MoveBottom,
    Custom,  // the view animates itself, and reports the end
};

// A view with an animation for showing and hiding, at any time scale. The scene file sets its kind and duration; there are
// defaults.
class IAnimatable
{
public:
    virtual ~IAnimatable() = default;

    AnimationType revealAnimationType = AnimationType::Fade;
    Ease          revealEaseType      = Ease::OutBounce;
    float         revealSpeed         = 1;  // in seconds, like the other three
    float         revealdelay         = 0.5f;
    AnimationType hideAnimationType   = AnimationType::Fade;
    Ease          concealEaseType     = Ease::InBounce;
    float         hideSpeed           = 1;
    float         hideDelay           = 0.5f;
    float         smallestScale       = 0;  // the starting scale for type Scale

    // The part that moves or grows; empty: the whole view. The dark background of a popup, for example, only fades.
    Handle<GameObject> movingPart;

    // True from the request until the end of the animation.
    bool isAnimating = false;

    // Set during a custom animation. OnCustomAnimationFinish calls it.
    std::function<void()> customAnimationFinishHandler;
    void                  OnCustomAnimationFinish()
    {
        if (const std::function<void()> finish = std::exchange(customAnimationFinishHandler, {}))
            finish();
    }

    virtual void OnAnimationRevealStart() { OnRevealAnimationStart(); }
    virtual void OnAnimationHideStart() { OnHideAnimationStart(); }
    virtual void OnAnimationRevealEnd() { OnRevealAnimationFinish(); }
    virtual void OnAnimationHideEnd() { OnHideAnimationFinish(); }

protected:
    // To be overridden by views.
    virtual void OnRevealAnimationStart() {}
    virtual void OnHideAnimationStart() {}
    virtual void OnRevealAnimationFinish() {}
    virtual void OnHideAnimationFinish() {}
};

// An overlay, which can be shown over any screen. There is only one of each class.
class IResuableUI
{
public:
    virtual ~IResuableUI() = default;

    virtual bool SelfDestructable() const           = 0;  // destroyed after it was hidden
    virtual bool canExistsInDifferentScenes() const = 0;

    virtual void Init(IUIStateMachine* machine) = 0;  // null before a state machine has started
    virtual void Show()                         = 0;
    virtual void Hide()                         = 0;
    virtual void Dispose()                      = 0;
    virtual void SetParent(GameObject* parent)  = 0;  // null: the object of its machine
};

namespace Orvel
{
// Receives the back key. If there are several listeners, only the one with the highest priority gets it.
class IBackListener
{
public:
    virtual ~IBackListener() = default;

    virtual bool OverrideBack() const = 0;  // true: the key does nothing
    virtual int  Priority() const     = 0;
    virtual void OnBackEvent()        = 0;
};
}
