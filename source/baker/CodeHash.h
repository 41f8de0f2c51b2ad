#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

// Detects changes in a recipe's code: in its own files, in headers that they include with their own names, and in the .cpp
// files beside those headers. That is more than the compiler would need.
class CodeHash
{
public:
    explicit CodeHash(std::filesystem::path source)
        : m_Source(std::move(source))
    {}

    // Of the recipe in "baker/Pictures.cpp", or in "baker/cast/Clips.cpp" with its whole folder.
    std::uint64_t Of(const std::string& recipeFile);

private:
    using Files = std::map<std::string, std::uint64_t>;

    void AddRecipe(Files& files, const std::string& file);
    void Add(Files& files, const std::string& file, bool withIncluded);

    const std::string& GetText(const std::string& file);

    std::filesystem::path              m_Source;
    std::map<std::string, std::string> m_Texts;
};
