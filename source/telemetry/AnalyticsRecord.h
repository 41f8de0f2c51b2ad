#pragma once

#include <array>
#include <string>

// An event's name and its 20 parameters. Empty ones are left out.
using AnalyticsRecord = std::array<std::string, 21>;
