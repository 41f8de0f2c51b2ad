/*
 * Describes the graph data to reflection, from the single records up to the two documents that
 * StatsManager loads and saves through GamePrefsManager. The document for a Test match builds on
 * the one for two innings, so a field added to the base belongs to both.
 */
#include "match/statistics/StatisticsPrefs.h"

#include "engine/reflection/Reflect.h"

REFLECT(partnerShipData)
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

REFLECT(ManhattanData)
{
    FIELD(overNumber);
    FIELD(WicketsFallen);
    FIELD(runsScored);
}

REFLECT(WagonWheelData)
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

REFLECT(HawkEyeData)
{
    FIELD(ballNumber);
    FIELD(runsScored);
    FIELD(isWicketFallen);
    FIELD(bowlerType);
    FIELD(speedKmh);
    FIELD(releasePoint);
    FIELD(initialVelocity);
    FIELD(pitchPointPosition);
    FIELD(velocitypostBounce);
    FIELD(stumpsPoint);
}

REFLECT(StatisticsPrefs)
{
    FIELD(PartnershipDataFirstInning);
    FIELD(PartnershipDataSecondInning);
    FIELD(ManhattanDataFirstInning);
    FIELD(ManhattanDataSecondInning);
    FIELD(WagonWheelDataFirstInning);
    FIELD(WagonWheelDataSecondInning);
    // One over for the whole match, not one for each innings, so StatsManager has to empty it when
    // another over or innings begins.
    FIELD(HawkEyeDataOver);
}

REFLECT(_Stats_Pref_Test_)
{
    // Brings in the first two innings and the Hawk-Eye over, so only the third and fourth innings
    // are listed here.
    Base<StatisticsPrefs>();
    FIELD(PartnershipDataThirdInning);
    FIELD(PartnershipDataFourthInning);
    FIELD(ManhattanDataThirdInning);
    FIELD(ManhattanDataFourthInning);
    FIELD(WagonWheelDataThirdInning);
    FIELD(WagonWheelDataFourthInning);
}
