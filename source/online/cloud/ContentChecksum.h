#pragma once

#include <string>

// Tells whether the progress in a save document has changed: the checksum of the whole document, and for a profile also that of the
// progress in it.
std::string GetContentChecksum(const std::string& name, const std::string& document);
bool        GetIsSameProgress(const std::string& noted, const std::string& checksum);

// Of the older file that a full disk has kept in place of the last save: see strucrDocumentStatus. Empty if there is none. Call it
// when everything was written or refused.
std::string FindOldContentChecksum(const std::string& document);
