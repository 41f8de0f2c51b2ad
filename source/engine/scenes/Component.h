#pragma once

#include "engine/Object.h"
#include "engine/reflection/Reflected.h"
#include "engine/time/RoutineId.h"
#include "engine/time/TimedMethod.h"

#include <string_view>
#include <vector>

class GameObject;
class Routine;
class Scene;
class Transform;
class Type;

// A part of a game object with its own behaviour. Override hooks in `protected`.
//
// Create and enable run inside the call that adds the component or activates its object; in a scene or a cloned tree, all
// creates run before all enables. Start runs once, before the first step or frame hook. A component that was never active was
// never created, but its fields are set, and its methods must work. An exception only ends the hook that threw it, and is
// logged.
class Component : public Object
{
public:
    GameObject& GetGameObject() const { return *m_GameObject; }
    Transform&  GetTransform() const;
    const Type& GetType() const { return *m_Type; }

    // Its own switch, independent of its object.
    bool GetIsEnabled() const { return m_IsEnabled; }
    void SetEnabled(bool isEnabled);
    bool GetIsActiveAndEnabled() const;

    // Another component of the same object, or null. T may also be an interface or base class.
    template <class T>
    T* GetComponent() const;

    // Calls a method after this time of the scaled game clock, counted in fixed steps: CallLater(&Stumps::Blink, 2). The call
    // stays pending while the object is inactive, and is dropped with the object. Cancelling drops all pending calls of the
    // method.
    void CallLater(TimedMethod method, float seconds);
    void CallRepeatedly(TimedMethod method, float firstAfterSeconds, float periodSeconds);
    void CancelCalls(TimedMethod method);
    void CancelAllCalls();
    bool GetIsCallPending(TimedMethod method) const;

    // Runs until the first wait immediately. Ends when the object is deactivated or destroyed, and doesn't resume. Refused,
    // with a message in the log, while the object is inactive.
    RoutineId StartRoutine(Routine routine);
    void      StopRoutine(RoutineId routine);
    void      StopAllRoutines();

protected:
    Component() = default;

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnStep() {}       // once a fixed step
    virtual void OnFrame() {}      // once a frame
    virtual void OnLateFrame() {}  // after every frame hook, routine and tween
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

private:
    template <class T>
    friend class TypeBuilder;
    friend class GameObject;
    friend class Hooks;

    GameObject* m_GameObject  = nullptr;
    const Type* m_Type        = nullptr;
    bool        m_IsEnabled   = true;
    bool        m_IsCreated   = false;  // the create hook has run
    bool        m_IsStarted   = false;
    bool        m_IsLive      = false;  // enabled, and not disabled since
    int         m_PlaceInTree = 0;      // its position when hooks were last sorted

    std::vector<RoutineId> m_Routines;  // finished ones stay until the list would have to grow
};
