#include "setup/prematch/Toss.h"

#include "engine/Random.h"

Defines::TossResult DrawToss(Random& random)
{
    using enum Defines::TossResult;
    constexpr int LostPercent = 71, BattingTenths = 8;
    if (random.Int(0, 100) >= LostPercent)
        return kUserWonTheTossAndAwaitingChoice;
    return random.Int(0, 10) < BattingTenths ? kOpponentWonTheTossAndDecidedToBat : kOpponentWonTheTossAndDecidedToBowl;
}

bool GetIsTossDecided(Defines::TossResult toss)
{
    using enum Defines::TossResult;
    return toss >= kUserWonTheTossAndDecidedToBat && toss <= kOpponentWonTheTossAndDecidedToBowl;
}

bool GetHasUserWonToss(Defines::TossResult toss)
{
    using enum Defines::TossResult;
    return toss >= kUserWonTheTossAndAwaitingChoice && toss <= kUserWonTheTossAndDecidedToBowl;
}

bool GetDoesUserBatFirst(Defines::TossResult toss)
{
    using enum Defines::TossResult;
    return toss == kUserWonTheTossAndDecidedToBat || toss == kOpponentWonTheTossAndDecidedToBowl;
}
