/*
 * Opens the challenge files that the server lists, once they are all on the device. Until then the
 * list that was last in use is opened again, while the new tiers and then the main file are
 * downloaded. That last list is kept in the preferences as the server's text, so ReadList reads
 * both.
 */
#include "modes/challenges/ChallengeDownloads.h"

#include "engine/Log.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "user/downloads/DLCFileManager.h"
#include "user/remote/RemoteConfigHandler.h"

#include <map>

namespace
{
constexpr const char* ListInUseKey = "ChallengeListInUse";  // the last one whose files had all come

struct ChallengeDLCData
{
    std::string dlcTag;  // "main", or "tier3"
    std::string version;
};

constexpr std::string_view TierTag = "tier", MainTag = "main";

struct ChallengeVersions
{
    std::map<int, std::string> tiers;
    std::string                main;  // empty: the shipped one
};

// An empty text is a valid list without files, while nullopt means that it can't be read.
// OpenNewChallenges treats the two differently: the first is put to use at once, the second leaves
// the last list in place.
std::optional<ChallengeVersions> ReadList(const std::string& text)
{
    std::vector<ChallengeDLCData> files;
    ChallengeVersions             versions;
    if (text.empty())
        return versions;
    if (const TextProblems problems = ReadJson(text, files); !problems.empty())
    {
        Log::Warning("The server's list of challenges can't be read: " + ToText(problems, "Challenge_DLC_Live"));
        return std::nullopt;
    }
    for (const ChallengeDLCData& file : files)
    {
        // The number follows the tag directly: "tier3" gives 3. If a tier is listed twice, the
        // later version counts.
        if (file.dlcTag.find(MainTag) != std::string::npos)
            versions.main = file.version;
        else if (file.dlcTag.starts_with(TierTag))
            versions.tiers[std::atoi(file.dlcTag.c_str() + TierTag.size())] = file.version;
    }
    return versions;
}

bool GetAreHere(const ChallengeVersions& versions)
{
    const DLCFileManager& downloads = DLCFileManager::Instance();
    // An empty list is complete by definition, as there is nothing to look for.
    return (versions.main.empty() || downloads.IsChallengeMainDataAvl(versions.main)) &&
           std::ranges::all_of(versions.tiers, [&downloads](const auto& tier) {
               return downloads.IsTierDataAvailableLocally(tier.first, tier.second);
           });
}

void Open(const ChallengeVersions& versions)
{
    // A tier that can't be opened doesn't hold up the others.
    DLCFileManager& downloads = DLCFileManager::Instance();
    for (const auto& [tier, version] : versions.tiers)
        if (!downloads.OpenTier(tier, version))
            Log::Warning("The challenges of tier " + std::to_string(tier) + " stay as they are.");
    if (!versions.main.empty() && !downloads.OpenChallengeMainData(versions.main))
        Log::Warning("The shipped challenges stay.");
}
}

REFLECT(ChallengeDLCData)
{
    // These are the names in the server's JSON, so they must match it exactly.
    Field("DLCTag", &Self::dlcTag);
    Field("VersionToDownload", &Self::version);
}

void OpenNewChallenges()
{
    const std::string                      list     = RemoteConfigHandler::Instance().GetStringValue("Challenge_DLC_Live");
    const std::optional<ChallengeVersions> versions = ReadList(list);

    // Holds copies, because it may run after this function has returned. It needs a list that
    // could be read, which both ways to it check first.
    const auto use = [list, versions] {
        Open(*versions);
        Preferences::Get().SetText(ListInUseKey, list);
    };
    if (versions && GetAreHere(*versions))
        return use();

    // The last ones stay until all new ones have come: a match that began with them can't go on without them.
    if (const auto last = ReadList(Preferences::Get().GetText(ListInUseKey)))
        Open(*last);
    if (!versions)
        return;
    // The tiers come first and the main file after them, so the list is put to use only at the end
    // of the chain.
    DLCFileManager::Instance().DownloadTierFiles(versions->tiers, true, [main = versions->main, use] {
        if (main.empty())
            use();
        else
            DLCFileManager::Instance().DownloadMainChallengeData("challengemaindata." + main, true, use);
    });
}
