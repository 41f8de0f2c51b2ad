#include "match/bowling/BouncerLaw.h"

#include "core/defines/MatchLaws.h"
#include "match/gameplay/BallOutcome.h"

bool GetIsLongMatch(const MatchLaws& laws)
{
    constexpr int ShortMatch = 20;  // overs: up to this length an over may have only one bouncer
    return laws.isTest || laws.overs > ShortMatch;
}

int GetMaxBouncers(const MatchLaws& laws)
{
    return GetIsLongMatch(laws) ? 2 : 1;
}

void CallBouncer(BallOutcome& ball, int bouncersInOver, int allowed)
{
    if (bouncersInOver >= allowed)
        ball.isNoBall = true;
    else
        ball.isBouncer = true;
}
