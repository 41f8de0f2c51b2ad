#pragma once

#include "match/gameplay/Settlement.h"

class GameManager;

// Pays the rewards, counts the win and saves the profile, only then the mode's progress, and deletes the saved match last. If
// the game is closed in between and the match is resumed, it isn't paid again.
Settlement SettleMatch(GameManager& game, const MatchInfo& match, MatchMode& mode);
