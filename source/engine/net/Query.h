#pragma once

#include <map>
#include <string>
#include <string_view>

// What stands behind the question mark of a link: "?room=12&type=4". Links come from outside: pieces without "=" are skipped,
// and of a repeated name the last counts.
std::map<std::string, std::string, std::less<>> GetQueryFragments(std::string_view query);
