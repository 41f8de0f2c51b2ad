#pragma once

#include "core/defines/MatchDefines.h"

class Random;

// Against the computer. The user wins 29 tosses in 100, whatever he calls; the computer bats first after 8 of its 10 wins.
Defines::TossResult DrawToss(Random& random);

// Between two people. Who calls wins 49 tosses in 100, and is then asked for his choice; else his opponent is.
Defines::TossResult DrawTossBetweenPlayers(Random& random);

// The same toss as the other side sees it.
Defines::TossResult ChangeTossResultForOpponent(Defines::TossResult toss);
