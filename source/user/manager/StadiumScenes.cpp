/*
 * Composes the name of a stadium's scene from three parts: the ground, the detail that suits the
 * device's memory, and the time of day.
 */
#include "user/manager/StadiumScenes.h"

#include "core/defines/SceneDefines.h"
#include "engine/reflection/Type.h"

namespace
{
constexpr std::string_view TagStart = "KV_Stadium_";

std::string GetSceneName(StadiumTags stadium)
{
    using Defines::SceneID;
    const bool hasOwnId = stadium >= StadiumTags::KV_Stadium_Merrowind && stadium < StadiumTags::Stadium_ComingSoon;
    // A ground outside the range is named after its own tag: "KV_Stadium_X" gives "X_Stadium".
    if (const std::string tag = ToText(stadium); !hasOwnId && tag.starts_with(TagStart))
        return tag.substr(TagStart.size()) + "_Stadium";
    // An unknown ground may have been sent or saved by another version of the game.
    const int known = static_cast<int>(hasOwnId ? stadium : StadiumTags::KV_Stadium_Merrowind);
    // The tag's number is the distance from the Merrowind scene, so the scene ids must follow in
    // the order of the tags.
    return std::string(Defines::GetSceneName(static_cast<SceneID>(static_cast<int>(SceneID::KV_STADIUM_MERROWIND) + known)));
}
}

std::string GetStadiumSceneName(StadiumTags stadium, MemoryTier memory, StadiumMode mode)
{
    return GetSceneName(stadium) + (memory == MemoryTier::MemoryTier1 ? "" : "Low") +
           (mode == StadiumMode::Night ? "_Night" : "_Day");
}

MemoryTier GetMemoryTier(int megabytes)
{
    constexpr int MostForLowTier = 4096;
    // Exactly 4096 still counts as low and gets the "Low" scenes; 4097 doesn't.
    return megabytes > MostForLowTier ? MemoryTier::MemoryTier1 : MemoryTier::MemoryTier2;
}
