#include "modes/challenges/ChallengeDownloads.h"

#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "user/downloads/DLCFileManager.h"
#include "user/remote/RemoteConfigHandler.h"

#include <map>

namespace
{
struct ChallengeDLCData
{
    std::string dlcTag;  // "main", or "tier3"
    std::string version;
};

constexpr std::string_view TierTag = "tier", MainTag = "main";

void OpenMain(const std::string& version)
{
    DLCFileManager& downloads = DLCFileManager::Instance();
    if (version.empty())
        return;
    if (!downloads.IsChallengeMainDataAvl(version))
        downloads.DownloadMainChallengeData("challengemaindata." + version, true);
    else if (!downloads.OpenChallengeMainData(version))
        Log::Warning("The shipped challenges stay.");
}

void OpenTiers(const std::map<int, std::string>& versions)
{
    for (const auto& [tier, version] : versions)
        if (!DLCFileManager::Instance().OpenTier(tier, version))
            Log::Warning("The challenges of tier " + std::to_string(tier) + " stay as they are.");
}
}

REFLECT(ChallengeDLCData)
{
    Field("DLCTag", &Self::dlcTag);
    Field("VersionToDownload", &Self::version);
}

void OpenNewChallenges()
{
    const std::string             text = RemoteConfigHandler::Instance().GetStringValue("Challenge_DLC_Live");
    std::vector<ChallengeDLCData> files;
    if (text.empty())
        return;
    if (const TextProblems problems = ReadJson(text, files); !problems.empty())
        return Log::Warning("The server's list of challenges can't be read: " + ToText(problems, "Challenge_DLC_Live"));

    std::map<int, std::string> tiers, missing;
    std::string                main;
    for (const ChallengeDLCData& file : files)
    {
        if (file.dlcTag.find(MainTag) != std::string::npos)
            main = file.version;
        else if (file.dlcTag.starts_with(TierTag))
            tiers[std::atoi(file.dlcTag.c_str() + TierTag.size())] = file.version;
    }
    for (const auto& [tier, version] : tiers)
        if (!DLCFileManager::Instance().IsTierDataAvailableLocally(tier, version))
            missing[tier] = version;
    const auto open = [tiers, main] {
        OpenTiers(tiers);
        OpenMain(main);
    };
    if (missing.empty())
        open();
    else
        DLCFileManager::Instance().DownloadTierFiles(missing, true, open);
}
