#pragma once

#include "core/singletons/MonoSingleton.h"

// Put on an object of a scene: it lives on when the scene ends, and the copy of the next time goes.
class DoNotDestroyOnLoad : public MonoSingleton<DoNotDestroyOnLoad>
{
    REFLECTED(DoNotDestroyOnLoad);
};
