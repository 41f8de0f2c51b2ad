#pragma once

#include "core/defines/MatchKind.h"

#include <optional>
#include <string>
#include <string_view>

class Type;

// Where a save document lies, and what stands in its name besides the type of its record.
struct DocumentOptions
{
    std::string              customName;
    std::optional<MatchKind> match;                // for documents that each kind of match has its own of
    bool                     atRoot      = false;  // beside the save folder, not in it
    bool                     isTemporary = false;  // in the folder where a guest's progress waits for his choice
    std::string              customPath;  // a file of its own in place of all that: "Highlights/7.dat". It stays on this device
};

struct DocumentName
{
    std::string name;
    bool        isMultiplayer = false;  // the cloud doesn't hear of these
};

// One rule for saving, loading, finding and deleting.
DocumentName GetDocumentName(const Type& record, const DocumentOptions& options);
