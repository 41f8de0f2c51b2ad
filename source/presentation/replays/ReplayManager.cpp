#include "presentation/replays/ReplayManager.h"

#include "engine/reflection/Reflect.h"

REFLECT(ReplayManager)
{}
