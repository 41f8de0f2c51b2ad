#include "baker/Recipe.h"

#include "baker/Hash.h"
#include "engine/files/Files.h"

#include <fmt/format.h>
#include <fnmatch.h>

namespace
{
std::vector<const Recipe*>& GetRecipes()
{
    static std::vector<const Recipe*> recipes;
    return recipes;
}

std::string FromSourceFolder(std::string_view file)
{
    constexpr std::string_view Folder = "source/";
    const std::size_t          at     = file.rfind(Folder);
    return std::string(at == std::string_view::npos ? file : file.substr(at + Folder.size()));
}

std::vector<std::string> FindFiles(const std::filesystem::path& folder, const std::string& pattern)
{
    std::vector<std::string> files = ListFiles(folder, Subfolders::Include);
    std::erase_if(files, [&pattern](const std::string& file) { return fnmatch(pattern.c_str(), file.c_str(), 0) != 0; });
    return files;
}

std::uint64_t HashOfNames(const std::vector<std::string>& names)
{
    std::string all;
    for (const std::string& name : names)
        all += name + '\n';
    return HashOf(AsBytes(all));
}
}

Recipe::Recipe(Plan plan, std::source_location place)
    : m_Plan(std::move(plan))
    , m_CodeFile(FromSourceFolder(place.file_name()))
{
    GetRecipes().push_back(this);
}

const std::vector<const Recipe*>& Recipe::GetAll()
{
    return GetRecipes();
}

Bytes Baking::Read(std::string_view path)
{
    return ReadSource(false, path);
}

std::string Baking::ReadText(std::string_view path)
{
    return std::string(AsText(Read(path)));
}

Bytes Baking::ReadMade(std::string_view resource)
{
    return ReadSource(true, resource);
}

std::vector<std::string> Baking::Find(std::string_view pattern)
{
    return FindSources(false, pattern);
}

std::vector<std::string> Baking::FindMade(std::string_view pattern)
{
    return FindSources(true, pattern);
}

void Baking::Write(std::string_view resource, BytesView bytes)
{
    m_Made[std::string(resource)].assign(bytes.begin(), bytes.end());
}

void Baking::Write(std::string_view resource, std::string_view text)
{
    Write(resource, AsBytes(text));
}

void Baking::Fail(std::string_view file, int line, std::string_view problemAndRemedy)
{
    // The form in which editors find the place.
    const std::string place = line > 0 ? fmt::format("{}:{}", file, line) : std::string(file);
    m_Problems.push_back(fmt::format("content/{}: error: {}", place, problemAndRemedy));
}

Bytes Baking::ReadSource(bool isMade, std::string_view path)
{
    const std::filesystem::path file  = (isMade ? m_Folders.resources : m_Folders.content) / path;
    std::optional<Bytes>        bytes = ReadFile(file);
    m_Sources.push_back({ isMade, false, std::string(path), bytes ? HashOf(*bytes) : 0 });
    if (!bytes)
        Fail(fmt::format("{} is needed here, but missing. Add it, or correct the name.", file.string()));
    return std::move(bytes).value_or(Bytes{});
}

std::vector<std::string> Baking::FindSources(bool isMade, std::string_view pattern)
{
    std::vector<std::string> files = FindFiles(isMade ? m_Folders.resources : m_Folders.content, std::string(pattern));
    m_Sources.push_back({ isMade, true, std::string(pattern), HashOfNames(files) });
    return files;
}

std::uint64_t Baking::GetHash(const Folders& folders, const BakingSource& source)
{
    const std::filesystem::path& folder = source.isMade ? folders.resources : folders.content;
    if (source.isPattern)
        return HashOfNames(FindFiles(folder, source.path));
    const std::optional<Bytes> bytes = ReadFile(folder / source.path);
    return bytes ? HashOf(*bytes) : 0;
}
