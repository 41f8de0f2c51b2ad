#pragma once

#include "core/defines/TournamentType.h"

// One more type of tournament. It stands apart because nearly every file reads the others, and only a few need this one.
inline constexpr TournamentType TEST_CHAMPIONSHIP{ 15 };
