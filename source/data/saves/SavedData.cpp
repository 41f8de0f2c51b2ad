#include "data/saves/SavedData.h"

#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(SavedData::INT_PREF, LOCAL_FIRST_TIME_LAUNCH, MY_TEAM_MODE_SELECTED)
REFLECT_ENUM(SavedData::LOCAL_DISK_DATA, LOCAL_PROFILE_INGAME_CURRENCY, LOCAL_PROFILE_INVENTORY,
             LOCAL_PROFILE_MULTIPLAYER_MODE_PROGRESSION, LOCAL_PROFILE_CAREER_MODE_PROGRESSION, LOCAL_PROFILE_REWARD_ROOM,
             LOCAL_TEXTURE_TEST, LOCAL_LEGENDERY_PROGRESSION, KEY_LEGEND_MATCH_EARNED_REWARD_DICT)

void SavedData::StoreData(INT_PREF key, int value)
{
    Preferences::Get().SetInt(ToText(key), value);
}

int SavedData::GetData(INT_PREF key, int byDefault)
{
    return Preferences::Get().GetInt(ToText(key), byDefault);
}
