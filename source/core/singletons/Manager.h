#pragma once

#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"

// A service that the first call of Instance makes, and that lives across scenes:
//     class GameDataReader : public Manager<GameDataReader> { ... };
template <class T>
class Manager : public Component
{
public:
    static T& Instance()
    {
        if (T* instance = s_Instance.Get())
            return *instance;

        GameObject& object = GameObject::Create("(singleton) " + Type::Of<T>().GetFullName());
        object.KeepAcrossScenes();
        T& made    = object.template Add<T>();
        s_Instance = &made;
        return made;
    }

    // The next Instance() creates a new one.
    void DestroyInstance()
    {
        s_Instance = nullptr;
        GetGameObject().Destroy();
    }

    static bool IsIntanceCreated() { return s_Instance.Get() != nullptr; }

private:
    static inline Handle<T> s_Instance;
};
