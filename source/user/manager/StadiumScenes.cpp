#include "user/manager/StadiumScenes.h"

#include "core/defines/SceneDefines.h"

std::string GetStadiumSceneName(StadiumTags stadium, MemoryTier memory, StadiumMode mode)
{
    const bool exists = stadium >= StadiumTags::KV_Stadium_Merrowind && stadium < StadiumTags::Stadium_ComingSoon;
    const auto scene  = static_cast<Defines::SceneID>(static_cast<int>(Defines::SceneID::KV_STADIUM_MERROWIND) +
                                                      (exists ? static_cast<int>(stadium) : 0));
    return std::string(Defines::GetSceneName(scene)) + (memory == MemoryTier::MemoryTier1 ? "" : "Low") +
           (mode == StadiumMode::Night ? "_Night" : "_Day");
}

MemoryTier GetMemoryTier(int megabytes)
{
    constexpr int MostForLowTier = 4096;
    return megabytes > MostForLowTier ? MemoryTier::MemoryTier1 : MemoryTier::MemoryTier2;
}
