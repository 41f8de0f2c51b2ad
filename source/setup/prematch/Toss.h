#pragma once

#include "core/defines/MatchDefines.h"

class Random;

// The toss against the computer. The user wins 29 of 100 tosses, whatever he calls; the computer bats first after 8 of 10 wins.
Defines::TossResult DrawToss(Random& random);

// The toss between two players. The caller wins 49 of 100, and then chooses; otherwise his opponent does.
Defines::TossResult DrawTossBetweenPlayers(Random& random);

// The same result from the other side's point of view.
Defines::TossResult ChangeTossResultForOpponent(Defines::TossResult toss);
