/*
 * Registers DoNotDestroyOnLoad with reflection, without any fields.
 */
#include "core/logging/DoNotDestroyOnLoad.h"

#include "engine/reflection/Reflect.h"

REFLECT(DoNotDestroyOnLoad)
{}
