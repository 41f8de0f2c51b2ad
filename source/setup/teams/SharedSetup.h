#pragma once

#include "core/defines/ManagerTypes.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class MenuController;
class SquadScreen;
class UIMatchSettings;
class UITeamSelection;

// The set-up of a match against another player. Each chooses his own team and eleven, and one of the two the ground for both. The
// screens tell this what the player at this device does. It lets them follow the other one, and leads on when both are done.
class SharedSetup
{
public:
    virtual ~SharedSetup() = default;

    virtual std::string                GetPlayerName(bool isUser) const = 0;
    virtual std::optional<StadiumTags> GetFixedGround() const           = 0;  // none: it may be chosen
    virtual std::vector<int>           GetLastEleven(int team) const    = 0;  // by player ids; empty: the usual one

    // A screen is shown.
    virtual void Join(UITeamSelection& screen) = 0;
    virtual void Join(UIMatchSettings& screen) = 0;
    virtual void Join(SquadScreen& screen)     = 0;

    virtual void OnChanged()   = 0;  // something that the other player sees too
    virtual void OnConfirmed() = 0;  // the player is done with the screen
};

// Online play brings it: `const bool IsRegistered = RegisterSharedSetup(...)` in its source file. It answers none for a match against
// the computer.
using SharedSetupMaker = std::function<SharedSetup*(MenuController& setup)>;
bool RegisterSharedSetup(SharedSetupMaker maker);
