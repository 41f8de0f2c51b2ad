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

// What screens, overlays and the machines that show them promise each other. Their ready-made bases stand beside this file.

// One screen of a machine.
class IUIState
{
public:
    virtual ~IUIState() = default;

    virtual bool isInitialState() const = 0;  // a root: there is no way back from it
    virtual bool isStackable() const    = 0;  // back returns to it
    virtual bool overrideBack() const   = 0;  // refuses the back key

    virtual void Init(IUIStateMachine& machine) = 0;
    virtual void Show()                         = 0;
    virtual void Hide()                         = 0;
    virtual void Tick()                         = 0;  // once a frame while it is the current one
};

// Shows one of its screens at a time and knows the way back.
class IUIStateMachine
{
public:
    virtual ~IUIStateMachine() = default;

    virtual IUIState* CurrentState() const = 0;  // none before the first switch

    // Told of the new screen just before it is shown.
    virtual Observable<Handle<IUIState>>& stateChangeObservable() = 0;

    virtual void InitializeStateMachine() = 0;

    // The screen that is wanted, which may have to wait for its turn. None, and a message in the log, if there is none.
    template <class T>
    T* SwitchState()
    {
        T* state = GetStateOfType<T>();
        SwitchTo(state, typeid(T));
        return state;
    }

    virtual void OnClickBack() = 0;

    // The first in the order of the scene; subclasses count. None before the machine is initialised.
    template <class T>
    T* GetStateOfType()
    {
        for (const Handle<IUIState>& state : GetStates())
            if (T* found = dynamic_cast<T*>(state.Get()))
                return found;
        return dynamic_cast<T*>(MakeState(typeid(T)));
    }

    virtual IUIState* GetPreviousState() const = 0;  // where back leads; none if it leads out

protected:
    virtual const std::vector<Handle<IUIState>>& GetStates() const                                 = 0;
    virtual IUIState*                            MakeState(std::type_index wanted)                 = 0;  // none if it can't
    virtual void                                 SwitchTo(IUIState* state, std::type_index wanted) = 0;
};

enum class AnimationType {
    Fade,
    Scale,
    MoveLeft,  // in from that side, or out to it
    MoveRight,
    MoveTop,
    MoveBottom,
    Custom,  // the view moves by itself, and says when it has finished
};

// A view that comes and goes with an animation, at any time scale. Scene files set how; without a word from them it takes
// its time.
class IAnimatable
{
public:
    virtual ~IAnimatable() = default;

    AnimationType revealAnimationType = AnimationType::Fade;
    Ease          revealEaseType      = Ease::OutBounce;
    float         revealSpeed         = 1;  // seconds, like all four
    float         revealdelay         = 0.5f;
    AnimationType hideAnimationType   = AnimationType::Fade;
    Ease          concealEaseType     = Ease::InBounce;
    float         hideSpeed           = 1;
    float         hideDelay           = 0.5f;
    float         smallestScale       = 0;  // from which one of type Scale grows

    // What slides or grows, if not the whole view: the darkness around a popup only fades.
    Handle<GameObject> movingPart;

    // From the moment it is queued until its animation has ended.
    bool isAnimating = false;

    // Set while an animation of its own runs; OnCustomAnimationFinish calls it.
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
    // For the views themselves.
    virtual void OnRevealAnimationStart() {}
    virtual void OnHideAnimationStart() {}
    virtual void OnRevealAnimationFinish() {}
    virtual void OnHideAnimationFinish() {}
};

// Lies over any screen; there is one of each class.
class IResuableUI
{
public:
    virtual ~IResuableUI() = default;

    virtual bool SelfDestructable() const           = 0;  // once it has been hidden
    virtual bool canExistsInDifferentScenes() const = 0;

    virtual void Init(IUIStateMachine* machine) = 0;  // none before a screen machine has started
    virtual void Show()                         = 0;
    virtual void Hide()                         = 0;
    virtual void Dispose()                      = 0;
    virtual void SetParent(GameObject* parent)  = 0;  // none: its machine's object
};

namespace Orvel
{
// Wants the back key. Of all who listen only the one of the highest priority gets it.
class IBackListener
{
public:
    virtual ~IBackListener() = default;

    virtual bool OverrideBack() const = 0;  // swallows the key and does nothing
    virtual int  Priority() const     = 0;
    virtual void OnBackEvent()        = 0;
};
}
