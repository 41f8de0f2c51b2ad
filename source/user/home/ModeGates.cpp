/*
 * Tells which modes are closed to a profile, and unlocks those it has earned. FindModeLock only
 * reads the profile and works out level locks anew each time, whereas UnlockNextMode sets flags in
 * it, so that each unlock is reported once.
 */
#include "user/home/ModeGates.h"

#include "core/defines/Wallet.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

namespace
{
struct LevelGate
{
    std::string_view card;
    std::string_view name;
    int              level;
};
// The championship shares the tournament's limit, so both open at level 3, before the single Test
// Match at 5.
constexpr LevelGate LevelGates[] = { { "TOURNAMENT", "Tournament", TournamentUnlockLevel },
                                     { "TESTMATCH", "Test Match", TestMatchUnlockLevel },
                                     { "TESTCHAMPIONSHIP", "Test Championship", TournamentUnlockLevel },
                                     { "Multiplayer", "Multiplayer", MultiplayerUnlockLevel } };

bool GetHasCoinsForGallery(const UserProfile& profile)
{
    return profile.userWallet.Get(Wallet::VQTCoins) >= GalleryUnlockVQTCoins;
}
}

std::optional<ModeLock> FindModeLock(std::string_view card, const UserProfile& profile)
{
    // The flag keeps the gallery open after coins are spent: with 250 coins it opens, and once
    // unlocked it stays so at 100.
    if (card == "ElvaneCorner" && !profile.isGalleryUnlocked && !GetHasCoinsForGallery(profile))
        return ModeLock{ fmt::format("{} tokens", GalleryUnlockVQTCoins),
                         fmt::format("You need atleast {} VQT coins to unlock Elvane's Gallery\n"
                                     "VQT coins are your tokens. Matches bring more.",
                                     GalleryUnlockVQTCoins) };

    // A card without a row here has no lock. Reaching the level is enough: level 3 opens
    // TOURNAMENT, level 2 gets "Level 3".
    const auto gate = std::ranges::find(LevelGates, card, &LevelGate::card);
    if (gate == std::end(LevelGates) || profile.playerLevel >= gate->level)
        return std::nullopt;
    return ModeLock{ fmt::format("Level {}", gate->level), fmt::format("{} Unlocks at Level {}", gate->name, gate->level) };
}

UnlockedMode UnlockNextMode(UserProfile& profile)
{
    // True only the first time. The && keeps the exchange from running for a mode that isn't
    // earned, whose flag must stay false.
    const auto unlock = [](bool isEarned, bool& isUnlocked) { return isEarned && !std::exchange(isUnlocked, true); };

    // The order decides which mode comes first: a profile that arrives at level 5 with no flags
    // set gets TestMatch now and Tournament on the next call.
    if (unlock(profile.playerLevel >= TestMatchUnlockLevel, profile.isTestMatchUnlocked))
        return UnlockedMode::TestMatch;
    if (unlock(profile.playerLevel >= TournamentUnlockLevel, profile.isTournamentUnlocked))
    {
        profile.currentFTUEState = FTUEState::Tournament_MainMenu;
        return UnlockedMode::Tournament;
    }
    if (unlock(GetHasCoinsForGallery(profile), profile.isGalleryUnlocked))
    {
        profile.currentFTUEState = FTUEState::ElvaneGallery_MainMenu;
        return UnlockedMode::Gallery;
    }
    if (unlock(profile.playerLevel >= MultiplayerUnlockLevel, profile.isMultiplayerUnlocked))
    {
        // A field of its own, so the guide state set by a tournament or gallery unlock isn't
        // overwritten.
        profile.multiplayerFTUEState = FTUEState::Multiplayer_MainMenu;
        return UnlockedMode::Multiplayer;
    }
    return UnlockedMode::None;
}
