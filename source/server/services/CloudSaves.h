#pragma once

#include "server/store/Database.h"

// A player's progress twice: as documents, which his devices keep up to date, and as the archive that his game sent last.
namespace CloudSaves
{
// Puts the archive in the place of the documents. His devices take them at their next start; one that has been played on since asks him
// first. False without a usable archive.
[[nodiscard]] bool Restore(Database& database, const std::string& account);
}
