#include "match/statistics/StatisticsPrefs.h"

#include "engine/reflection/Reflect.h"

REFLECT(StatsManager::partnerShipData)
{
    FIELD(firstPlayerName);
    FIELD(firstPlayerIndex);
    FIELD(firstPlayerRuns);
    FIELD(firstPlayerBalls);
    FIELD(secondPlayerName);
    FIELD(secondPlayerIndex);
    FIELD(secondPlayerRuns);
    FIELD(secondPlayerBalls);
    FIELD(partnershipRuns);
    FIELD(partnershipBalls);
    FIELD(partnershipExtras);
}

REFLECT(StatsManager::ManhattanData)
{
    FIELD(overNumber);
    FIELD(WicketsFallen);
    FIELD(runsScored);
}

REFLECT(StatsManager::WagonWheelData)
{
    FIELD(ballNumber);
    FIELD(runsScored);
    FIELD(battingPlayerID);
    FIELD(battingPosition);
    FIELD(isBoundary);
    FIELD(ballInitialPosition);
    FIELD(ballInitialVelocity);
    FIELD(ballFilderInteractionPoint);
}

REFLECT(StatsManager::HawkEyeData)
{
    FIELD(ballNumber);
    FIELD(runsScored);
    FIELD(isWicketFallen);
    FIELD(releasePoint);
    FIELD(bowlerType);
    FIELD(speedVariation);
    FIELD(inverseBallParams);
    FIELD(spinOrSwingIncreaseFactor);
    FIELD(bowlerStatsType);
    FIELD(currentDeliveryType);
    FIELD(initialVelocity);
    FIELD(velocitypostBounce);
    FIELD(pitchPointPosition);
}

REFLECT(StatisticsPrefs)
{
    FIELD(PartnershipDataFirstInning);
    FIELD(PartnershipDataSecondInning);
    FIELD(ManhattanDataFirstInning);
    FIELD(ManhattanDataSecondInning);
    FIELD(WagonWheelDataFirstInning);
    FIELD(WagonWheelDataSecondInning);
    FIELD(HawkEyeDataOver);
    FIELD(AdShownCounter);
}

REFLECT(_Stats_Pref_Test_)
{
    Base<StatisticsPrefs>();
    FIELD(PartnershipDataThirdInning);
    FIELD(PartnershipDataFourthInning);
    FIELD(ManhattanDataThirdInning);
    FIELD(ManhattanDataFourthInning);
    FIELD(WagonWheelDataThirdInning);
    FIELD(WagonWheelDataFourthInning);
}
