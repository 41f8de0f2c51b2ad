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
struct SetUpFeatures;

// The set-up of a match with other players. One player of each side chooses its team and eleven, and one of all the ground. The
// screens tell this what the player at this device does. It lets them follow the others, and leads on when all are done.
class SharedSetup
{
public:
    virtual ~SharedSetup() = default;

    virtual SetUpFeatures              GetFeatures() const               = 0;
    virtual std::string                GetPlayerName(bool isUser) const  = 0;  // or both names of partners
    virtual std::optional<StadiumTags> GetFixedGround() const            = 0;  // none: it may be chosen
    virtual std::vector<int>           GetLastEleven(int team) const     = 0;  // by player ids; empty: the usual one
    virtual std::vector<int>           GetCardTeams(bool isUser) const   = 0;  // the players' own, that the side may field
    virtual bool                       GetHasOnlyCardTeams() const       = 0;
    virtual bool                       GetChoosesTeam(bool isUser) const = 0;  // the player at this device, for that side
    virtual bool                       GetChoosesLength() const          = 0;  // and the difficulty
    virtual std::string                GetGroundChooser() const          = 0;  // his name; none: the player at this device

    // A screen is shown.
    virtual void Join(UITeamSelection& screen) = 0;
    virtual void Join(UIMatchSettings& screen) = 0;
    virtual void Join(SquadScreen& screen)     = 0;

    virtual void OnChanged()   = 0;  // something that others see too
    virtual void OnConfirmed() = 0;  // the player is done with the screen
};

// Online play brings it: `const bool IsRegistered = RegisterSharedSetup(...)` in its source file. It answers none for a match against
// the computer.
using SharedSetupMaker = std::function<SharedSetup*(MenuController& setup)>;
bool RegisterSharedSetup(SharedSetupMaker maker);
