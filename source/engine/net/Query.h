#pragma once

#include <map>
#include <string>
#include <string_view>

// Reads the part of a link after the question mark: "?room=12&type=4". Links come from outside: parts without "=" are ignored,
// and the last one counts if a name is repeated.
std::map<std::string, std::string, std::less<>> GetQueryFragments(std::string_view query);
