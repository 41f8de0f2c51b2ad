#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/RankedTypes.h"
#include "data/ranked/RankedUserModel.h"

#include <functional>

class Component;
class IUIStateMachine;

// The ways from the multiplayer home and its menus into a match. All of them ask the same questions.

// Calls `match` once there is a connection. A team with too many cards, or without a valid eleven, is sent to its screen first.
void EnterMatch(const Component& screen, IUIStateMachine& menu, Defines::MatchType kind, std::function<void()> match);

// Opens the tours. Asks first if the winner's card pack would find no free slot.
void OpenTours(Component& screen, IUIStateMachine& menu, RankedTeamType team = RankedTeamType::RankedDefaultTeam);
