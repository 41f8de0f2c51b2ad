#pragma once

#include "core/defines/MatchKind.h"

#include <optional>
#include <string>
#include <string_view>

class Type;

// The place of a saved document, and the parts of its name besides the type of its record.
struct DocumentOptions
{
    std::string              customName;
    std::optional<MatchKind> match;                // for documents of which each kind of match has its own
    bool                     atRoot      = false;  // beside the save folder, not in it
    bool                     isTemporary = false;  // in the folder for a guest's progress, until he chooses one
    std::string              customPath;           // replaces all this: "Highlights/7.dat". Such a file stays on this device
};

struct DocumentName
{
    std::string name;
    bool        isMultiplayer = false;  // never sent to the cloud
};

// Used for saving, loading, finding and deleting alike.
DocumentName GetDocumentName(const Type& record, const DocumentOptions& options);
