/*
 * Reads balancing files from the installation, unscrambling them on request, and clears the folder
 * of downloaded ones when the game's version changes. Failures to read or unscramble come back as
 * an empty optional, so callers can treat a damaged file like a missing one.
 */
#include "data/content/FileManager.h"

#include "core/logging/LoggerUtil.h"
#include "data/saves/FileOperations.h"
#include "data/tables/DataKeys.h"
#include "engine/Log.h"
#include "engine/files/Encoding.h"
#include "engine/files/Preferences.h"
#include "engine/resources/Resources.h"

namespace
{
constexpr std::string_view Folder     = "BalancingFiles/";
constexpr std::string_view VersionKey = "KEY_PREVIOUS_VERSION";

// The text is Base64 of bytes that were mixed with the key.
std::optional<std::string> Descramble(std::string_view text)
{
    const std::string&   key   = DataKeys::Get().balancingKey;
    std::optional<Bytes> bytes = FromBase64(text);
    // An empty key has to stop here too, because the remainder by its size below would divide by
    // zero.
    if (!bytes || key.empty())
        return std::nullopt;
    // The key repeats over the bytes: with a key of three characters, bytes 0, 3 and 6 use the
    // first. XOR is its own inverse, so the same step mixes and restores.
    for (std::size_t i = 0; i < bytes->size(); ++i)
        (*bytes)[i] ^= static_cast<std::byte>(key[i % key.size()]);
    return std::string(AsText(*bytes));
}
}

std::optional<std::string> FileManager::GetFileDataLocalResources(const std::string& name, bool isEncrypted)
{
    const std::optional<Bytes> file = Resources::Get().ReadBytes(std::string(Folder) + name);
    if (!file)
        return std::nullopt;
    return isEncrypted ? Decrypt(name, AsText(*file)) : std::string(AsText(*file));
}

std::optional<std::string> FileManager::Decrypt(const std::string& name, std::string_view scrambled)
{
    std::optional<std::string> text = Descramble(scrambled);
    if (!text)
        Log::Error("The balancing file " + name + " is damaged, or has no key. It counts as missing.");
    return text;
}

void FileManager::CleanOldLocalDestination(std::string_view folder, const std::string& currentVersion)
{
    Preferences&      preferences = Preferences::Get();
    // An installation that has not stored a version yet counts as "0", so the folder is normally
    // cleared on its first run as well.
    const std::string previous    = preferences.GetText(VersionKey, "0");
    LoggerUtil::Log(":: CMS :: CleanOldLocalDestination :: Previous version : " + previous +
                    " :: Current version : " + currentVersion);
    // The version is stored only after the folder was deleted. If that fails, the old version
    // remains and the next call tries again.
    if (previous != currentVersion && Utils::FileOperations::DeleteFolder(folder))
        preferences.SetText(VersionKey, currentVersion);
}
