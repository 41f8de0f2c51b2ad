#pragma once

// Saved and sent by number, and names of files by name.
enum class StadiumTags {
    KV_Stadium_Merrowind,
    KV_Stadium_SouthAfrica,
    KV_Stadium_Sharjah,
    KV_Stadium_NewZealand,
    KV_Stadium_EdenGardens,
    KV_Stadium_Barbados,
    KV_Stadium_Lords,
    Stadium_ComingSoon
};
enum class StadiumMode { None = -1, Morning, Night };

// How a stadium is opened: it is free, or advertisements or money open it.
enum class StadiumCategory { FREE, ADS, IAP };

// Of the user.
enum class MatchResult { None, Won, Lose, Draw, Autoplay };

enum class BattingCam { Normal, Nets, Helmet, TOTAL };
enum class BowlingCam { Normal, Nets, TOTAL };

// What the device can do
enum class QualityLevel { None = -1, Low, Medium, Balanced, High, Ultra };
enum class ShaderTier { ShaderTier1, ShaderTier2, ShaderTier3, ShaderTier4, ShaderTier5 };
enum class MemoryTier { MemoryTier1, MemoryTier2, MemoryTier3 };
