#pragma once

#include <optional>
#include <string>
#include <string_view>

// The balancing files of the installation, and the removal of outdated downloaded ones.
namespace FileManager
{
// Reads a file of BalancingFiles/. The encryption only hides it from a quick look.
std::optional<std::string> GetFileDataLocalResources(const std::string& name, bool isEncrypted = false);

// None, with the file's name in the log, if the text is damaged.
std::optional<std::string> Decrypt(const std::string& name, std::string_view scrambled);

// Deletes downloads for an older version of the game, because they would replace newer files of the installation. `folder` is a
// name inside the game's folder, such as "CMS".
void CleanOldLocalDestination(std::string_view folder, const std::string& currentVersion);
}
