#pragma once

#include "core/singletons/Manager.h"

// Which challenge is played, and how far the player has come.
class ChallengeManager : public Manager<ChallengeManager>
{
    REFLECTED(ChallengeManager);

public:
    int currentSelectedChallengeNumber = 0;
};
