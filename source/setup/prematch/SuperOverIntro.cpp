#include "setup/prematch/SuperOverIntro.h"

#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"

REFLECT(SuperOverIntro)
{
    Base<OpeningScreen>();
}

bool SuperOverIntro::GetIsDue() const
{
    // In limited overs, a third innings only exists after a tie.
    const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
    return match && !match->laws.isTest && match->currentInningsIndex == 1;
}
