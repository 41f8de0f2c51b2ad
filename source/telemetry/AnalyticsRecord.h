#pragma once

#include <array>
#include <string>

// An event's name and its 20 parameters
using AnalyticsRecord = std::array<std::string, 21>;
