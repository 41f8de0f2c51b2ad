/*
 * Finds, downloads and opens the files of stadiums. GetFiles() turns a stadium into a list of
 * downloads, which IsStadiumDownloaded() checks on the disk and RunStadiums() gives to Fetch().
 * OpenStadium() then opens the parts that suit this device, through the same store of open bundles
 * as other downloads. A stadium that ships with the game skips the check and the opening.
 */
#include "user/downloads/DLCFileManager.h"

#include "core/events/Toasts.h"
#include "core/logging/LoggerUtil.h"
#include "core/util/Terms.h"
#include "engine/Log.h"
#include "engine/net/Network.h"
#include "engine/reflection/TypeBuilder.h"
#include "engine/resources/Bundle.h"
#include "engine/time/Routine.h"
#include "engine/ui/text/Utf8.h"
#include "user/downloads/DiskRoom.h"
#include "user/downloads/DownloadStrip.h"
#include "user/manager/GameManager.h"

namespace
{
StadiumFiles::DeviceTiers GetDevice()
{
    const GameManager* game = GameManager::Instance();
    return game ? StadiumFiles::DeviceTiers{ game->ActiveShaderTier, game->ActiveMemoryTier } : StadiumFiles::DeviceTiers{};
}

// Without a game manager a stadium counts as shipped, so nothing is downloaded or opened for it.
bool GetShips(StadiumTags stadium)
{
    const GameManager* game = GameManager::Instance();
    return !game || !game->isStadiumDlcBased(stadium);
}
}

// With basedOnQuality the list is made for this device's tiers; otherwise no tiers are given to
// the choice of files.
std::vector<DLCFileManager::Download> DLCFileManager::GetFiles(StadiumTags stadium, bool basedOnQuality) const
{
    const std::string     name = StadiumFiles::GetStadiumName(stadium);
    std::vector<Download> files;
    for (const std::string& file :
         StadiumFiles::getStadiumDependencies(fileVersions, name, basedOnQuality ? std::optional(GetDevice()) : std::nullopt))
        files.push_back({ "/Stadium/" + name + '/' + file, name + '_' + file, Download::Form::Encrypted });
    return files;
}

bool DLCFileManager::IsStadiumDownloaded(StadiumTags stadium, bool basedOnQuality) const
{
    return GetShips(stadium) || std::ranges::all_of(GetFiles(stadium, basedOnQuality), [this](const Download& file) {
               LoggerUtil::Log("fileName " + (directoryPath / file.name).string());
               return GetIsThere(file);
           });
}

// Without a network it fails at once, and no strip or message appears here.
void DLCFileManager::DownloadStadiums(std::vector<StadiumTags> stadiums, Call onDone, Call onFailed)
{
    if (Network::Get().GetReachability() != Reachability::None)
        StartRoutine(RunStadiums(std::move(stadiums), std::move(onDone), std::move(onFailed)));
    else if (onFailed)
        onFailed();
}

// Fetches one stadium after the other and tells the player about each. A failure doesn't stop the
// ones after it, but a single one is enough for onFailed at the end. The parameters are taken by
// value, because the routine goes on after its caller has returned.
Routine DLCFileManager::RunStadiums(std::vector<StadiumTags> stadiums, Call onDone, Call onFailed)
{
    bool isComplete = true;
    {
        // The strip lives in this inner block, so it is gone before a callback runs and perhaps
        // opens something else.
        DownloadStrip strip;
        for (const StadiumTags stadium : stadiums)
        {
            const GameManager* game = GameManager::Instance();
            const std::string  name = game ? game->getStadiumName(stadium) : StadiumFiles::GetStadiumName(stadium);
            if (!IsStadiumDownloaded(stadium))
            {
                strip.Show(WithName("DOWNLOADING {}..", Utf8::ToUpper(name)));
                Routine fetching = Fetch(GetFiles(stadium, false), &strip);
                co_await std::move(fetching);
            }

            constexpr std::uintmax_t LargeStadium = 64u << 20;
            // Fetch() returns no result, so the disk is asked again.
            const bool               isThere      = IsStadiumDownloaded(stadium);
            // The room only decides which words explain a failure. The limit is 64 * 1024 * 1024 =
            // 67108864 bytes.
            const bool               hasRoom      = GetHasRoom(directoryPath.parent_path(), LargeStadium);
            isComplete &= isThere;
            Toasts::Raise(WithName(isThere    ? "{} downloaded successfully"
                                   : !hasRoom ? "There is no room for {} on this device. Free some space, and try again."
                                              : "{} downloading failed please check your internet connection",
                                   name));
        }
    }
    if (const Call& next = isComplete ? onDone : onFailed)
        next();
}

// Builds the file's name from the type and the variant, for example "lightmap_night." and the
// variant for this device. Scene and common have no variant. The versioned form of that name is
// what lies on the disk.
std::shared_ptr<const Bundle> DLCFileManager::getStadiumAssetBundle(StadiumTags stadium, StadiumAssetType type,
                                                                    StadiumMode mode)
{
    const StadiumFiles::DeviceTiers device = GetDevice();
    const std::string               name   = StadiumFiles::GetStadiumName(stadium);
    std::string                     file   = ToText(type);
    if (type == StadiumAssetType::texture)
        file += '.' + StadiumFiles::getTextureVariant(device.memory);
    else if (type == StadiumAssetType::lightmap)
        file += (mode == StadiumMode::Night ? "_night." : "_morning.") + StadiumFiles::getLightMapVariant(device);
    return OpenBundle(name + '_' + StadiumFiles::getVersionedFileName(fileVersions, name, file), Download::Form::Encrypted);
}

bool DLCFileManager::OpenStadium(StadiumTags stadium, StadiumMode mode)
{
    using enum StadiumAssetType;
    // The bundles stay in loadedBundles, so opening them here also makes them ready for later
    // calls. The first one that fails ends the attempt.
    const auto open = [&](StadiumAssetType type) { return getStadiumAssetBundle(stadium, type, mode) != nullptr; };
    return GetShips(stadium) ||
           (IsStadiumDownloaded(stadium, true) && std::ranges::all_of(std::array{ scene, common, texture, lightmap }, open));
}
