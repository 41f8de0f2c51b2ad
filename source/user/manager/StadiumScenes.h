#pragma once

#include "core/defines/ManagerTypes.h"

#include <string>

// "Lords_StadiumLow_Night". A number that is no stadium's stands for the first.
std::string GetStadiumSceneName(StadiumTags stadium, MemoryTier memory, StadiumMode mode);

// Of a device with so much memory.
MemoryTier GetMemoryTier(int megabytes);
