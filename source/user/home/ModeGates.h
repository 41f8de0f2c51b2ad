#pragma once

#include <optional>
#include <string>
#include <string_view>

struct UserProfile;

inline constexpr int TournamentUnlockLevel  = 3;
inline constexpr int TestMatchUnlockLevel   = 5;
inline constexpr int MultiplayerUnlockLevel = 10;
inline constexpr int GalleryUnlockVQTCoins  = 250;

struct ModeLock
{
    std::string condition;  // shown on the card: "Level 3"
    std::string refusal;    // shown after a tap
};

// None if the player may enter the mode.
std::optional<ModeLock> FindModeLock(std::string_view card, const UserProfile& profile);

enum class UnlockedMode { None, TestMatch, Tournament, Gallery, Multiplayer };

// Unlocks one mode whose level the player has reached, and starts its guide. Further modes wait for the next call.
UnlockedMode UnlockNextMode(UserProfile& profile);
