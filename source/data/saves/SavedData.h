#pragma once

#include "data/saves/FileOperations.h"

// Settings of this device and small records. Their names are also their file names.
namespace SavedData
{
enum class INT_PREF { LOCAL_FIRST_TIME_LAUNCH, MY_TEAM_MODE_SELECTED };

enum class LOCAL_DISK_DATA {
    LOCAL_PROFILE_INGAME_CURRENCY,
    LOCAL_PROFILE_INVENTORY,
    LOCAL_PROFILE_MULTIPLAYER_MODE_PROGRESSION,
    LOCAL_PROFILE_CAREER_MODE_PROGRESSION,
    LOCAL_PROFILE_REWARD_ROOM,
    LOCAL_TEXTURE_TEST,
    LOCAL_LEGENDERY_PROGRESSION,
    KEY_LEGEND_MATCH_EARNED_REWARD_DICT
};

void StoreData(INT_PREF key, int value);
int  GetData(INT_PREF key, int byDefault = 0);

// Any reflected record.
template <class T>
[[nodiscard]] bool StoreData(LOCAL_DISK_DATA key, const T& record)
{
    return Utils::FileOperations::SaveObjectToBinary(ToText(key), record);
}
template <class T>
[[nodiscard]] std::optional<T> GetData(LOCAL_DISK_DATA key)
{
    return Utils::FileOperations::ReadObjectFromBinary<T>(ToText(key));
}
}
