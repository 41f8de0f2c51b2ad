#pragma once

#include "core/singletons/MonoSingleton.h"

// For an object of a scene that should survive it. When the scene loads again, its new copy is destroyed.
class DoNotDestroyOnLoad : public MonoSingleton<DoNotDestroyOnLoad>
{
    REFLECTED(DoNotDestroyOnLoad);
};
