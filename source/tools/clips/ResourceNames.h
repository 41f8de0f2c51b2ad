#pragma once

#include <string>
#include <string_view>
#include <vector>

// The names of resources in a folder, without folder and extension.
std::vector<std::string> FindNames(std::string_view folder, std::string_view ending);

// The names of grounds. Each has a scene with "_Day" after its name, and one with "_Night".
std::vector<std::string> FindGrounds();

// What a developer types to find resources by their names.
class NameSearch
{
public:
    bool ReadKeys();  // true if it has changed
    bool GetFits(std::string_view name) const;

    const std::string& GetWords() const { return m_Words; }

private:
    std::string m_Words;
};
