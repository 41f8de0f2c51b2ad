/*
 * Only registers the class for reflection; its behaviour comes from MonoSingleton.
 */
#include "core/singletons/DoNotDestroyOnLoad.h"

#include "engine/reflection/Reflect.h"

REFLECT(DoNotDestroyOnLoad)
{}
