#pragma once

#include "core/defines/PlayDefines.h"

#include <optional>
#include <vector>

// Shots that a player has put on the foot buttons of the stick controls. Kept in the player cache.
struct BattingPresets
{
    using ShotMatrix    = std::vector<std::vector<int>>;  // shots by shot type and direction
    using ProShotMatrix = std::vector<ShotMatrix>;        // by foot

    int                        currentPreset               = 0;
    int                        otherBatsManCurrPresetIndex = 0;
    int                        elvaneCurrPresetIndex       = 0;
    std::vector<ProShotMatrix> lstQzProShots;  // by preset
    std::vector<ShotMatrix>    lstQzShots;     // by preset, for the buttons that choose no foot
    std::vector<int>           otherBatsmanPresets{ 0, 2, 3, 4 };
    std::vector<int>           elvanePresets{ 1, 2, 3, 4 };

    static BattingPresets Initialize();  // loads them; the first call saves the defaults
    void                  SaveData() const;

    // None if the current preset has no shot there: then the game chooses as usual.
    std::optional<int> GetProShot(Defines::ProShotType foot, Defines::ShotType type,
                                  Defines::JoystickDirection direction) const;
};
