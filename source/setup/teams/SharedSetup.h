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

// For setting up a match with other players. One player of each side chooses its team and eleven, and one of all players the
// ground. The screens report here what this player does; this class updates them with the others' choices, and opens the next
// screen when all are done.
class SharedSetup
{
public:
    virtual ~SharedSetup() = default;

    virtual SetUpFeatures              GetFeatures() const               = 0;
    virtual std::string                GetPlayerName(bool isUser) const  = 0;  // for partners both names
    virtual std::optional<StadiumTags> GetFixedGround() const            = 0;  // none: a player chooses it
    virtual std::vector<int>           GetLastEleven(int team) const     = 0;  // player ids; empty: the usual eleven
    virtual std::vector<int>           GetCardTeams(bool isUser) const   = 0;  // teams of the players' own cards
    virtual bool                       GetHasOnlyCardTeams() const       = 0;
    virtual bool                       GetChoosesTeam(bool isUser) const = 0;  // whether this player chooses for that side
    virtual bool                       GetChoosesLength() const          = 0;  // and the difficulty
    virtual std::string                GetGroundChooser() const          = 0;  // empty: this player

    // Called when a screen opens.
    virtual void Join(UITeamSelection& screen) = 0;
    virtual void Join(UIMatchSettings& screen) = 0;
    virtual void Join(SquadScreen& screen)     = 0;

    virtual void OnChanged()   = 0;  // the player has changed something that others see
    virtual void OnConfirmed() = 0;  // the player has finished with the screen
};

// Implemented by the online code: `const bool IsRegistered = RegisterSharedSetup(...)` in its source file. The maker returns
// null for a match against the computer.
using SharedSetupMaker = std::function<SharedSetup*(MenuController& setup)>;
bool RegisterSharedSetup(SharedSetupMaker maker);
