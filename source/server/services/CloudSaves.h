#pragma once

#include "server/store/Database.h"

// A player's progress is stored twice: as documents, which his devices update, and as the archive that his game has sent last.
namespace CloudSaves
{
// Replaces the documents with the archive. His devices load them at their next start; a device with newer progress asks him
// first. False if there is no usable archive.
[[nodiscard]] bool Restore(Database& database, const std::string& account);
}
