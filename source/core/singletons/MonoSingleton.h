#pragma once

#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"

// A service that may be part of a scene; otherwise the first call of Instance creates it. It survives scene changes, and
// destroys any second copy. A class that overrides OnCreate must call this one first.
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

    // False in a second copy, which is being destroyed.
    bool GetIsInstance() const { return s_Instance.Get() == this; }

private:
    static inline Handle<T> s_Instance;
};
