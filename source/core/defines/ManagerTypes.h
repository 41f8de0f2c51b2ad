#pragma once

// Saved and sent by number; file names contain the names.
enum class StadiumTags {
    KV_Stadium_Merrowind   = 0,
    KV_Stadium_SouthAfrica = 1,
    KV_Stadium_Sharjah     = 2,
    KV_Stadium_NewZealand  = 3,
    KV_Stadium_EdenGardens = 4,
    KV_Stadium_Barbados    = 5,
    KV_Stadium_Lords       = 6,
    Stadium_ComingSoon     = 7
};
enum class StadiumMode { None = -1, Morning, Night };

// How a stadium is opened: it is free, or advertisements or money open it.
enum class StadiumCategory { FREE, ADS, IAP };

// From the player's point of view.
enum class MatchResult { None, Won, Lose, Draw, Autoplay };

enum class BattingCam { Normal = 0, Nets = 1, Helmet = 2, TOTAL };
enum class BowlingCam { Normal, Nets, TOTAL };

// Levels of drawing quality
enum class QualityLevel { None = -1, Low, Medium, Balanced, High, Ultra };
enum class ShaderTier { ShaderTier1, ShaderTier2, ShaderTier3, ShaderTier4, ShaderTier5 };
enum class MemoryTier { MemoryTier1, MemoryTier2, MemoryTier3 };
