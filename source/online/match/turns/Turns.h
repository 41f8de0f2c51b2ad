#pragma once

#include "online/match/turns/Countdown.h"

class GamePlayController;

// The choices that others wait for. Each has a time, and a way to be made without the player.
enum class Turn {
    None,
    TossCall,
    TossChoice,
    Elevens,  // both sides are shown; Next leads on
    Batsman,
    Bowler,
    PitchPoint,
    DeliveryType,
    Movement,
    Speed,
};

// That the player at this device has to make now.
Turn FindOwnTurn(const GamePlayController& play);

Countdown::Limit GetLimit(Turn turn);

// His time is over.
void ChooseForPlayer(Turn turn, GamePlayController& play);
