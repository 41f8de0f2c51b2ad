#pragma once

#include <array>
#include <string>

// An event's name and its 20 parameters; empty ones are absent.
using AnalyticsRecord = std::array<std::string, 21>;
