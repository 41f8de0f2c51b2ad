#pragma once

class GamePlayController;

// All that the players of an online match feel of each other, beside the balls.
void JoinTurns(GamePlayController& play);
