/*
 * Hashes a recipe's files together with what they include. Of collects the files in a map, where
 * AddRecipe adds a recipe's own files and Add follows their headers; the two call each other until
 * nothing new turns up. Texts are read once for each CodeHash, so later changes go unnoticed.
 */
#include "baker/CodeHash.h"

#include "baker/Hash.h"
#include "engine/files/Files.h"

namespace
{
// This header includes the classes of scenes, which have no effect on what a recipe makes.
constexpr std::string_view IgnoredHeader = "engine/reflection/Reflect.h";

constexpr std::string_view BakerFolder = "baker/";

std::vector<std::string> FindIncluded(std::string_view text)
{
    constexpr std::string_view Include = "#include \"";
    std::vector<std::string>   included;
    for (std::size_t at = text.find(Include); at != std::string_view::npos; at = text.find(Include, at))
    {
        at += Include.size();
        included.emplace_back(text.substr(at, text.find('"', at) - at));
    }
    return included;
}

std::string GetFolder(const std::string& file)
{
    // Without a slash, npos + 1 is 0 and the folder is empty.
    return file.substr(0, file.rfind('/') + 1);
}
}

std::uint64_t CodeHash::Of(const std::string& recipeFile)
{
    Files files;
    AddRecipe(files, recipeFile);
    std::string all;
    // The map is sorted by path, so the order of discovery doesn't matter.
    for (const auto& [file, hash] : files)
        all += file + std::to_string(hash);
    return HashOf(AsBytes(all));
}

void CodeHash::AddRecipe(Files& files, const std::string& file)
{
    const std::string folder = GetFolder(file);
    if (folder == BakerFolder)
        return Add(files, file, true);
    for (const std::string& other : ListFiles(m_Source / folder))
        Add(files, folder + other, true);
}

void CodeHash::Add(Files& files, const std::string& file, bool withIncluded)
{
    const std::string& text = GetText(file);
    // A missing file reads as empty and is left out. A file already in the map ends the search,
    // also when headers include each other.
    if (text.empty() || !files.emplace(file, HashOf(AsBytes(text))).second || !withIncluded)
        return;

    for (const std::string& header : FindIncluded(text))
    {
        if (header == IgnoredHeader || files.contains(header))
            continue;
        if (header.starts_with(BakerFolder))
            AddRecipe(files, header);
        Add(files, header, true);
        // Outside the baker folder, the .cpp file counts, but not what it includes.
        Add(files, std::filesystem::path(header).replace_extension(".cpp").string(), header.starts_with(BakerFolder));
    }
}

// The references stay valid while Add calls itself, because a std::map doesn't move its entries.
const std::string& CodeHash::GetText(const std::string& file)
{
    const auto [place, isNew] = m_Texts.try_emplace(file);
    if (isNew)
        place->second = ReadTextFile(m_Source / file).value_or("");
    return place->second;
}
