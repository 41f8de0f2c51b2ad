#pragma once

#include "engine/Listeners.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/Rig.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Moves the objects below its own with the clips of a state machine. Actors advance in fixed steps, because their progress
// decides play; objects on a canvas use real time, as do actors in moving pictures. It restarts when it is enabled again.
class Animator : public Component
{
public:
    void                                       SetController(std::shared_ptr<AnimatorController> controller);
    const std::shared_ptr<AnimatorController>& GetController() const { return m_Controller; }

    // A trigger stays set until a transition uses it or it is reset. Names that the controller doesn't have are stored too.
    void  SetTrigger(std::string_view name);
    void  ResetTrigger(std::string_view name) { SetFloat(name, 0); }
    void  ResetAllTriggers();
    void  SetBool(std::string_view name, bool value) { SetFloat(name, value ? 1.0f : 0.0f); }
    bool  GetBool(std::string_view name) const { return GetFloat(name) != 0; }
    void  SetInt(std::string_view name, int value) { SetFloat(name, static_cast<float>(value)); }
    int   GetInt(std::string_view name) const { return static_cast<int>(GetFloat(name)); }
    void  SetFloat(std::string_view name, float value);
    float GetFloat(std::string_view name) const;

    // For all states; 0 stops, negative values play backwards.
    void  SetSpeed(float speed) { m_Speed = speed; }
    float GetSpeed() const { return m_Speed; }

    // Immediately starts a state at a part of its clip: 0 is the beginning, 1 the end. False if there is no such state.
    bool Play(std::string_view state, float fromPart = 0, float blendSeconds = 0);
    bool Play(int stateHash, float fromPart = 0, float blendSeconds = 0);

    const std::string& GetStateName() const;  // empty without a controller
    int                GetStateHash() const;
    float              GetStatePart() const { return static_cast<float>(m_Part); }  // beyond 1 in loops, below 0 backwards
    float              GetClipSeconds() const;                                      // of the state's clip, at its own speed
    bool               GetIsIn(std::string_view state) const { return GetStateName() == state; }
    bool               GetIsBlendingInto(std::string_view state) const;  // also true from the start of its blend
    bool               GetIsInFirstState() const { return m_State == 0; }

    // Replaces a clip. `slot` is the name of its state, or the clip's name in the controller, with or without its folder. The
    // state continues at the same time. Null restores the controller's clip.
    void                               SetClip(std::string_view slot, std::shared_ptr<Clip> clip);
    std::vector<std::shared_ptr<Clip>> GetClips();  // of each state, in the controller's order

    Listeners<const std::string&> onStateLeft;
    Listeners<>                   onPosed;  // called after every new pose; listeners may change it further

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(Animator);
    friend class Animators;

    struct Parameter
    {
        std::string name;
        float       value     = 0;
        bool        isTrigger = false;
    };

    using State      = AnimatorController::State;
    using Transition = AnimatorController::Transition;

    void  Advance(float seconds);
    void  Refresh();  // shows the progress since the last pose
    float TakeTransition(float stepSeconds);
    bool  GetIsOpen(const Transition& transition) const;
    bool  GetIsMet(const AnimatorController::Condition& condition) const;
    bool  GetUsesTrigger(const Transition& transition) const;
    void  Take(const Transition& transition);
    void  Prepare();
    void  GoTo(std::size_t state, float fromPart, float blendSeconds);
    void  Begin(std::size_t state, float fromPart, float blendSeconds);
    void  ShowPose();
    void  MoveObject(double lastPart);
    bool  GetIsMirrored() const;
    void  SendEvents(double lastPart, bool hasJustBegun);
    float GetStateSpeed() const;

    const State& GetState() const { return m_Controller->GetStates()[m_State]; }
    Parameter&   GetParameter(std::string_view name);

    std::shared_ptr<AnimatorController> m_Controller;
    float                               m_Speed        = 1;
    bool                                m_IsInRealTime = false;  // goes on while the game is paused

    std::vector<Parameter>             m_Parameters;  // the controller's parameters first, in its order
    std::vector<std::shared_ptr<Clip>> m_Clips;       // one for each state
    std::unique_ptr<Rig>               m_Rig;
    std::size_t                        m_State        = 0;
    double                             m_Part         = 0;
    int                                m_BeginCount   = 0;  // shows whether a call has started another state
    bool                               m_HasJustBegun = true;
    bool                               m_IsPoseOld    = true;
    bool                               m_IsAsked      = true;  // transitions from any state must be checked
};
