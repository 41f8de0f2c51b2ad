#pragma once

#include <optional>
#include <string>
#include <string_view>

// The balancing files that came with the game, and when those that came later have had their day.
namespace FileManager
{
// Of BalancingFiles/. An encrypted one is hidden from a glance, no more.
std::optional<std::string> GetFileDataLocalResources(const std::string& name, bool isEncrypted = false);

// The text of an encrypted file. None, with a message in the log that names the file, if it is damaged.
std::optional<std::string> Decrypt(const std::string& name, std::string_view scrambled);

// What was fetched for an older version of the game goes, before it hides what the new one brings. The folder is one in the
// game's own: "CMS".
void CleanOldLocalDestination(std::string_view folder, const std::string& currentVersion);
}
