/*
 * Collects the recipes and carries out what a running job asks for. Each recipe enters itself in
 * one list when it is constructed. Whatever a job reads or searches is noted with a hash, and
 * GetHash works out the hash of such a note again from the present state, so that the two can be
 * compared. Both ways must hash alike, or unchanged sources would look changed. Results and
 * mistakes are only gathered in memory here.
 */
#include "baker/Recipe.h"

#include "baker/Hash.h"
#include "engine/files/Files.h"
#include "engine/reflection/TypeBuilder.h"

#include <fmt/format.h>
#include <fnmatch.h>

namespace
{
std::vector<const Recipe*>& GetRecipes()
{
    // Inside the function, because recipes in other .cpp files register before main, in no fixed
    // order; a global list might not exist yet.
    static std::vector<const Recipe*> recipes;
    return recipes;
}

std::string FromSourceFolder(std::string_view file)
{
    constexpr std::string_view Folder = "source/";
    // The last "source/" counts, so folders above the project may have that name too.
    const std::size_t          at     = file.rfind(Folder);
    return std::string(at == std::string_view::npos ? file : file.substr(at + Folder.size()));
}

// Only searches the folder in the pattern, because many jobs call this, mostly for a single file.
std::vector<std::string> FindFiles(const std::filesystem::path& folder, std::string_view pattern)
{
    const std::size_t firstOpen = pattern.find_first_of("*?[");
    if (firstOpen == std::string_view::npos)
        return std::filesystem::is_regular_file(folder / pattern) ? std::vector{ std::string(pattern) }
                                                                  : std::vector<std::string>{};

    const std::string        below(pattern.substr(0, pattern.rfind('/', firstOpen) + 1));
    std::vector<std::string> files = ListFiles(folder / below, Subfolders::Include);
    for (std::string& file : files)
        file.insert(0, below);
    std::erase_if(files, [pattern](const std::string& file) { return !GetFits(file, pattern); });
    return files;
}

std::uint64_t HashOfTypes()
{
    // Worked out once, as all jobs share it. It covers names and the types of fields, not the
    // numbers of enum values.
    static const std::uint64_t s_Hash = [] {
        std::string all;
        for (const Type* type : TypeTable::Get().FindAll([](const Type& type) { return !type.GetName().empty(); }))
        {
            all += type->GetFullName() + '\n';
            for (const Field& field : type->GetFields())
                all += field.name + ' ' + field.type->GetFullName() + '\n';
            for (const Method& method : type->GetMethods())
                all += method.name + '\n';
            for (const EnumValue& value : type->GetEnumValues())
                all += value.name + '\n';
        }
        return HashOf(AsBytes(all));
    }();
    return s_Hash;
}

std::uint64_t HashOfNames(const std::vector<std::string>& names)
{
    std::string all;
    // The line break keeps "ab", "c" apart from "a", "bc". Only names count, so a change inside a
    // file doesn't alter this hash.
    for (const std::string& name : names)
        all += name + '\n';
    return HashOf(AsBytes(all));
}
}

bool GetFits(const std::string& file, std::string_view pattern)
{
    // Without flags, * also matches '/', so "*.motion" fits "UI/Popup.motion".
    return fnmatch(std::string(pattern).c_str(), file.c_str(), 0) == 0;
}

Recipe::Recipe(Plan plan, std::source_location place)
    : m_Plan(std::move(plan))
    , m_CodeFile(FromSourceFolder(place.file_name()))
{
    // The list keeps this address, so a recipe must live as long as the list is used, which is why
    // recipes are defined as globals.
    GetRecipes().push_back(this);
}

const std::vector<const Recipe*>& Recipe::GetAll()
{
    return GetRecipes();
}

Bytes Baking::Read(std::string_view path)
{
    return ReadSource(BakingSource::Kind::File, path);
}

std::string Baking::ReadText(std::string_view path)
{
    return std::string(AsText(Read(path)));
}

Bytes Baking::ReadMade(std::string_view resource)
{
    return ReadSource(BakingSource::Kind::Made, resource);
}

std::vector<std::string> Baking::Find(std::string_view pattern)
{
    return FindSources(BakingSource::Kind::Pattern, pattern);
}

std::vector<std::string> Baking::FindMade(std::string_view pattern)
{
    return FindSources(BakingSource::Kind::MadePattern, pattern);
}

void Baking::Write(std::string_view resource, BytesView bytes)
{
    // A second write to the same resource replaces the first.
    m_Made[std::string(resource)].assign(bytes.begin(), bytes.end());
}

void Baking::Write(std::string_view resource, std::string_view text)
{
    Write(resource, AsBytes(text));
}

void Baking::Fail(std::string_view file, int line, std::string_view problemAndRemedy)
{
    // A text that begins with NoJson also marks the file as lost, so rewording that start needs a
    // change of the constant.
    m_Problems.push_back({ std::string(file), line, std::string(problemAndRemedy),
                           std::string(problemAndRemedy.starts_with(NoJson) ? file : "") });
}

void Baking::DependOnTypes()
{
    m_Sources.push_back({ BakingSource::Kind::Types, "", HashOfTypes() });
}

Bytes Baking::ReadSource(BakingSource::Kind kind, std::string_view path)
{
    const std::filesystem::path file  = GetFolder(m_Folders, kind) / path;
    std::optional<Bytes>        bytes = ReadFile(file);
    // A missing file is noted too, with hash 0, so the job's note no longer matches once the file
    // appears.
    m_Sources.push_back({ kind, std::string(path), bytes ? HashOf(*bytes) : 0 });
    if (!bytes)
        m_Problems.push_back({ m_Subject, 0,
                               fmt::format("{}/{} is needed here, but missing. Add it, or correct the name.",
                                           kind == BakingSource::Kind::File ? "content" : "resources", path),
                               std::string(path) });
    return std::move(bytes).value_or(Bytes{});
}

std::vector<std::string> Baking::FindSources(BakingSource::Kind kind, std::string_view pattern)
{
    std::vector<std::string> files = FindFiles(GetFolder(m_Folders, kind), pattern);
    m_Sources.push_back({ kind, std::string(pattern), HashOfNames(files) });
    return files;
}

const std::filesystem::path& Baking::GetFolder(const Folders& folders, BakingSource::Kind kind)
{
    const bool isMade = kind == BakingSource::Kind::Made || kind == BakingSource::Kind::MadePattern;
    return isMade ? folders.resources : folders.content;
}

std::uint64_t Baking::GetHash(const Folders& folders, const BakingSource& source)
{
    if (source.kind == BakingSource::Kind::Types)
        return HashOfTypes();
    const std::filesystem::path& folder = GetFolder(folders, source.kind);
    if (source.kind == BakingSource::Kind::Pattern || source.kind == BakingSource::Kind::MadePattern)
        return HashOfNames(FindFiles(folder, source.path));
    const std::optional<Bytes> bytes = ReadFile(folder / source.path);
    // 0 for a missing file, just as ReadSource notes it.
    return bytes ? HashOf(*bytes) : 0;
}
