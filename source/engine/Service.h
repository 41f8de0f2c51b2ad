#pragma once

#include <cassert>

// A part of the engine of which there is exactly one while the engine runs. The engine owns it; use Get() to access it.
template <class T>
class Service
{
public:
    static T& Get()
    {
        assert(s_Instance && "the engine is not running");
        return *s_Instance;
    }
    static bool GetIsRunning() { return s_Instance != nullptr; }

    Service(const Service&)            = delete;
    Service& operator=(const Service&) = delete;

protected:
    Service() { s_Instance = static_cast<T*>(this); }
    ~Service() { s_Instance = nullptr; }

private:
    static inline T* s_Instance = nullptr;
};
