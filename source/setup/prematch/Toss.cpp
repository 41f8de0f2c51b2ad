/*
 * Draws the toss with one random number, or two when the computer wins and also chooses, and
 * mirrors results between the two sides. Results are told from the user's side.
 */
#include "setup/prematch/Toss.h"

#include "engine/Random.h"

Defines::TossResult DrawToss(Random& random)
{
    using enum Defines::TossResult;
    constexpr int LostPercent = 71, BattingTenths = 8;
    // Int excludes 100, so 71 to 99 win: 29 numbers.
    if (random.Int(0, 100) >= LostPercent)
        return kUserWonTheTossAndAwaitingChoice;
    // 0 to 7 bat, 8 and 9 bowl.
    return random.Int(0, 10) < BattingTenths ? kOpponentWonTheTossAndDecidedToBat : kOpponentWonTheTossAndDecidedToBowl;
}

Defines::TossResult DrawTossBetweenPlayers(Random& random)
{
    using enum Defines::TossResult;
    constexpr int LostPercent = 51;
    return random.Int(0, 100) >= LostPercent ? kUserWonTheTossAndAwaitingChoice : kOpponentWonTheTossAndAwaitingChoice;
}

// Applying it twice gives the first result back; kNone has no mirror and stays.
Defines::TossResult ChangeTossResultForOpponent(Defines::TossResult toss)
{
    using enum Defines::TossResult;
    switch (toss)
    {
    case kUserWonTheTossAndAwaitingChoice: return kOpponentWonTheTossAndAwaitingChoice;
    case kUserWonTheTossAndDecidedToBat: return kOpponentWonTheTossAndDecidedToBat;
    case kUserWonTheTossAndDecidedToBowl: return kOpponentWonTheTossAndDecidedToBowl;
    case kOpponentWonTheTossAndDecidedToBat: return kUserWonTheTossAndDecidedToBat;
    case kOpponentWonTheTossAndDecidedToBowl: return kUserWonTheTossAndDecidedToBowl;
    case kOpponentWonTheTossAndAwaitingChoice: return kUserWonTheTossAndAwaitingChoice;
    default: return toss;
    }
}
