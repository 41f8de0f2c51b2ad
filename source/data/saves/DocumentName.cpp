#include "data/saves/DocumentName.h"

#include "engine/reflection/Type.h"

namespace
{
// One-day and Test tournaments share these documents.
constexpr std::string_view NamesWithoutTestSuffix[]{ "TournamentProgressionData", "_Tour_Prefs" };

// The store's document has only its custom name.
constexpr std::string_view NameOfStoreTransactions = "StoreTransactionDataObscured";

std::string GetTypeName(const Type& record)
{
    switch (record.GetKind())
    {
    case Type::Kind::List: return "List`1";
    case Type::Kind::Map: return "Hashtable";
    default: return record.GetName();
    }
}

// For Test and online matches: `kind` replaces the custom name of a quick match, and is added to the type's name if there is no
// custom name.
void AddMatchKind(std::string& name, std::string& customName, bool isQuickMatch, std::string_view kind)
{
    if (customName.empty())
        name.append("_").append(kind);
    else if (isQuickMatch)
        customName = kind;
}

DocumentName AddMode(std::string name, std::string& customName, const MatchKind& match)
{
    using Defines::GameMode, Defines::MatchType;
    const GameMode  mode         = match.gameMode;
    const MatchType type         = match.matchType;
    const bool      isQuickMatch = mode == GameMode::QUICK_MATCH;

    if (mode == GameMode::SUPER_OVER)
        name += "_SUPER_OVER";
    if (type == MatchType::TEST_MATCH && std::ranges::find(NamesWithoutTestSuffix, name) == std::end(NamesWithoutTestSuffix))
        AddMatchKind(name, customName, isQuickMatch, "TEST_MATCH");
    const bool isMultiplayer = Has(type, MatchType::MULTIPLAYER);
    if (isMultiplayer)
        AddMatchKind(name, customName, isQuickMatch, "ML");
    if (mode == GameMode::CHALLENGE_MODE)
    {
        name += "_Challenge_" + std::to_string(match.currentChallengeNumber);
        customName.clear();
    }
    return { std::move(name), isMultiplayer };
}
}

DocumentName GetDocumentName(const Type& record, const DocumentOptions& options)
{
    std::string  customName = options.customName;
    DocumentName document{ GetTypeName(record) };
    if (options.match)
        document = AddMode(std::move(document.name), customName, *options.match);
    if (record.GetName() == NameOfStoreTransactions)
        document.name = customName;
    else if (!customName.empty())
        document.name += "_" + customName;
    return document;
}
