/*
 * Detects damaged installations by comparing files with a stored list of MD5 checksums. WriteList
 * creates the list from the finished resources, and GetAreWhole computes the checksums again and
 * compares them. Both must use the same paths and the same form of checksum, so they share
 * GetChecksum.
 */
#include "data/content/InstalledFiles.h"

#include "engine/Log.h"
#include "engine/app/Engine.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/reflection/Json.h"

namespace
{
using Checksums = std::map<std::string, std::string>;  // by path

constexpr const char* ChecksumsFile = "Checksums.json";

// Stadiums are left out, because an installation may lack some.
constexpr std::string_view CheckedFolders[] = { "Data/", "Settings/", "scenes/", "Match/", "UI/" };

bool GetIsChecked(std::string_view path)
{
    return (path.ends_with(".table") || path.ends_with(".scene") || path.ends_with(".json")) &&
           std::ranges::any_of(CheckedFolders, [path](std::string_view folder) { return path.starts_with(folder); });
}

// A file that can't be read gives an empty text, which differs from the 32 digits of a real
// checksum, so missing files are reported like changed ones.
std::string GetChecksum(const std::optional<Bytes>& content)
{
    return content ? ToHex(Crypto::Md5(*content)) : std::string();
}
}

bool InstalledFiles::WriteList(const std::filesystem::path& resources)
{
    Checksums checksums;
    // The map sorts by path, so the same files give the same text in whatever order they are
    // listed.
    for (const std::string& path : ListFiles(resources, Subfolders::Include))
        if (GetIsChecked(path))
            checksums[path] = GetChecksum(ReadFile(resources / path));
    const std::string text = WriteJson(checksums, JsonLayout::Indented);
    // Writes only if the text differs, so an unchanged list keeps its file untouched and still
    // counts as success.
    return ReadTextFile(resources / ChecksumsFile) == text || WriteFile(resources / ChecksumsFile, text);
}

bool InstalledFiles::GetAreWhole()
{
    // The installation is the last folder. Tests and developers put their own folders before it.
    const std::filesystem::path& resources = Engine::Get().GetOptions().resourceFolders.back();
    Checksums                    checksums;
    if (!ReadJson(ReadTextFile(resources / ChecksumsFile).value_or(""), checksums).empty())
    {
        Log::Error(std::string(ChecksumsFile) + " is missing or damaged. The game doesn't start.");
        return false;
    }

    bool areWhole = true;
    // Goes on after the first damaged file, so that the log names them all. Files that are not in
    // the list are not noticed.
    for (const auto& [path, checksum] : checksums)
        if (GetChecksum(ReadFile(resources / path)) != checksum)
        {
            Log::Error(path + " is missing or damaged. The game doesn't start.");
            areWhole = false;
        }
    return areWhole;
}
