#pragma once

class GamePlayController;

// Adds everything about time limits and waiting to an online match: turns, pauses, fair play.
void JoinTurns(GamePlayController& play);
