#pragma once

#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"

// A service that a scene may bring along; without one, the first call of Instance makes it. It lives across scenes, and a
// second copy destroys itself as soon as it is created. A class that overrides OnCreate calls this one first.
template <class T>
class MonoSingleton : public Component
{
public:
    static T& Instance()
    {
        if (!s_Instance)
            s_Instance = GameObject::FindFirst<T>();
        if (T* instance = s_Instance.Get())
            return *instance;

        T& made    = GameObject::Create(Type::Of<T>().GetName()).template Add<T>();
        s_Instance = &made;
        return made;
    }

    void DestroyInstance()
    {
        s_Instance = nullptr;
        GetGameObject().Destroy();
    }

    static bool IsIntanceCreated() { return s_Instance.Get() != nullptr; }

protected:
    void OnCreate() override
    {
        const T* instance = s_Instance.Get();
        if (instance && instance != this)
            return GetGameObject().Destroy();

        s_Instance = static_cast<T*>(this);
        GetGameObject().KeepAcrossScenes();
    }

    // False in a copy that is about to go.
    bool GetIsInstance() const { return s_Instance.Get() == this; }

private:
    static inline Handle<T> s_Instance;
};
