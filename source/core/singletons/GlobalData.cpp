/*
 * Tells reflection which members of GlobalData belong to the table, and takes its comma lists
 * apart. The order matters: the raw strings must be filled first, then FillGlobalData derives
 * three vectors from them. Until it has run, those vectors are empty, even if the strings are not.
 */
#include "core/singletons/GlobalData.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/reflection/ValueText.h"

#include <charconv>

// A new value needs a member in the header and a line here, or reflection doesn't know it. The
// three vectors made by FillGlobalData are left out on purpose, since they are results and not
// input.
REFLECT(GlobalData)
{
    FIELD(_MaxEnergy);
    FIELD(_EnergyTime);
    FIELD(_RewardTime);
    FIELD(_RPMultiPlier);
    FIELD(_XPMultiPlier);
    FIELD(_PRofGrindCurrency_Replay);
    FIELD(_PRofXP_Replay);
    FIELD(_RP_4s);
    FIELD(_RP_6s);
    FIELD(_FtueRewardXP);
    FIELD(_FtueRewardRP);
    FIELD(_FtueRewardPremiumCurrency);
    FIELD(_MaxAttemptToReduceDifficulty);
    FIELD(_CatchDropProbabilityForEasy);
    FIELD(_CatchDropProbabilityForMedium);
    FIELD(_CatchDropProbabilityForHard);
    FIELD(_CatchOutProbabilityForEarlyLate);
    FIELD(_CatchOutProbabilityForTooEarlyTooLate);
    FIELD(_EdgeProbabilityForEarly);
    FIELD(_EdgeProbabilityForLate);
    FIELD(_EdgeProbabilityForTooEarly);
    FIELD(_EdgeProbabilityForTooLate);
    FIELD(_RateUSMatchId);
    FIELD(_RateUSSetId1);
    FIELD(_RateUSSetId2);
    FIELD(_RewardAmountAfterWatchAdEvent);
    FIELD(_RewardAmountAfterWatchAdLegendary);
    FIELD(_WatchAdLimitInADayEvent);
    FIELD(_WatchAdLimitInADayLegendary);
    FIELD(_BoundaryAdAnimation);
    // Already a vector of numbers, so it needs no raw string and no step in FillGlobalData.
    FIELD(_RestorableStoreItemList);
    FIELD(_StoreItemIdForGrindCurrency);
    FIELD(_StoreItemIdForPremiumCurrency);
    FIELD(_StoreItemIdForEnergy);
    FIELD(_StoreItemIdForUnlimitedEnergy);
    // The two ends of the range are not spelled alike: only this one has "Id" in its name. Keep
    // both as the header has them.
    FIELD(_StoreItemCardIdRangeFrom);
    FIELD(_StoreItemCardRangeTo);
    FIELD(_StoreItemIdForXP);
    FIELD(_StoreItemIdForRP);
    FIELD(_StoreItemIdForEventTicket);
    FIELD(_StoreItemIdForLeagueTicket);
    FIELD(_StoreItemIdForChampionTicket);
    FIELD(_StoreItemIdForBoosterBonusBall);
    FIELD(_StoreItemIdForBoosterFreeHit);
    FIELD(_StoreItemIdForBoosterDoubleScore);
    FIELD(_StoreItemIdForFriendsTicket);
    FIELD(_StoreItemIdForSocialCurrency);
    FIELD(_StoreItemIdForStarterPack);
    FIELD(_StoreItemIdForReviveGem);
    FIELD(_StoreItemIdForFanPoint);
    FIELD(_StoreItemIdForPlayoffToken);
    FIELD(_StoreItemIdForGoldPass);
    // From here to the discounted 100K tickets, the members have numbers of their own in the
    // header instead of 0.
    FIELD(_StoreItemIdForRXP);
    FIELD(_StoreItemIdForYearlyPremiumSubscriptionPack);
    FIELD(_StoreItemIdForPremiumSubscriptionPack);
    FIELD(_StoreItemIdForVIPSubscriptionPack);
    FIELD(_StoreItemIdForSubscriptionMonthlyAdfree);
    FIELD(_StoreItemIdForSubscriptionWeeklyMiniTournament);
    FIELD(_StoreItemIdForSubscriptionMonthlyMiniTournament);
    FIELD(_StoreItemIdForSubscriptionWeeklyMegaTournament);
    FIELD(_StoreItemIdForSubscriptionMonthlyMegaTournament);
    FIELD(_StoreItemIdForSubscriptionWeeklyMiniLeague);
    FIELD(_StoreItemIdForSubscriptionMonthlyMiniLeague);
    FIELD(_StoreItemIdForSubscriptionWeeklyMegaLeague);
    FIELD(_StoreItemIdForSubscriptionMonthlyMegaLeague);
    FIELD(_StoreItemIdForSubscriptionWeeklyTournamentPack);
    FIELD(_StoreItemIdForSubscriptionMonthlyTournamentPack);
    FIELD(_StoreItemIdForTournamentTickets);
    FIELD(_StoreItemIdForTournamentPack);
    FIELD(_StoreItemIdForTournamentPackDiscounted);
    FIELD(_StoreProductIdFor100KTournamentTickets);
    FIELD(_StoreProductIdFor100KTournamentTicketsDiscounted);
    FIELD(_ItemIdForSubscribedLegendFreeRevive);
    FIELD(_ItemIdForSubscribedPvpTeamSelection);
    FIELD(_ItemIdForSubscribedChampionsPvpEntry);
    FIELD(_ItemIdForSubscribedPvpCricketerHire);
    FIELD(_ItemIdForSubscribedPlayoffTeamSelection);
    FIELD(_ItemIdForSubscribedPlayoffCouponReward);
    FIELD(_ItemIdForSubscribedPlayoffUnlimitedEntry);
    FIELD(_ItemIdForSubscribedPlayoffRevive);
    FIELD(_ItemIdForSubscribedStopInterstitials);
    FIELD(_ItemIdForSubscribedQMTRevive);
    FIELD(_ItemIdForSubscribedBattingPresetsPremiumFeature);
    // The rewards have such numbers too, unlike the item ids for subscribers above them.
    FIELD(_RewardIdForAdFreeFreePack);
    FIELD(_RewardIdForSubscribedWeeklyMiniTournament);
    FIELD(_RewardIdForSubscribedMonthlyMiniTournament);
    FIELD(_RewardIdForSubscribedWeeklyMegaTournament);
    FIELD(_RewardIdForSubscribedMonthlyMegaTournament);
    FIELD(_RewardIdForSubscribedWeeklyMiniLeague);
    FIELD(_RewardIdForSubscribedMonthlyMiniLeague);
    FIELD(_RewardIdForSubscribedWeeklyMegaLeague);
    FIELD(_RewardIdForSubscribedMonthlyMegaLeague);
    FIELD(_RewardIdForSubscribedWeeklyTournamentPack);
    FIELD(_RewardIdForSubscribedMonthlyTournamentPack);
    // These three are the raw texts. Their parsed twins differ only by a leading underscore, so a
    // mix-up here would register the result in place of the input.
    FIELD(SeasonDataFileName);
    FIELD(CustomFieldingRegUnlockLvls);
    FIELD(CustomFieldingPPUnlockLvls);
    FIELD(_IsForceInbox);
    FIELD(_RequiredLevelToChangeCPLTeam);
    FIELD(_TournamentEndNotificationDisplayTime);
    FIELD(_TournamentParticipationEndNotificationDisplayTime);
    FIELD(_IsVyreAnalyticsEnabled);
    FIELD(_TargetFanPoints);
    FIELD(_DefinedResetFanPoint);
    // Text, as are the tag below and the last two fields, among neighbours that are whole numbers.
    FIELD(_FanPointResetTimer);
    FIELD(_NewTagWorldSeries);
    FIELD(_RequiredLevelForSeriesEntry);
    FIELD(_ShowESportsTile);
    FIELD(_eSports_HomeTile);
    FIELD(_eSports_RegistrationTile);
}

namespace
{
// Copies each part into a string of its own, so the result doesn't depend on the list's text
// staying alive. "a,b" gives "a" and "b".
std::vector<std::string> Split(std::string_view list)
{
    std::vector<std::string> parts;
    for (const std::string_view part : SplitAtCommas(list))
        parts.emplace_back(part);
    return parts;
}

// Turns a text such as "5,10,15" into the numbers 5, 10 and 15. A text that can't be read is
// logged, and the caller carries on with the returned vector.
std::vector<int> ReadLevels(std::string_view list)
{
    std::vector<int> levels;
    // The description must be of the same type as `levels`, as it tells the reader what to write
    // there.
    if (!ReadValueText(DescribedType<std::vector<int>>(), &levels, list, {}))
        Log::Error("\"" + std::string(list) + "\" is no list of levels. Nothing is unlocked by it.");
    return levels;
}
}

// Assigns the vectors instead of adding to them and leaves the raw strings alone, so a second call
// gives the same lists, and a call after a new read replaces them.
void GlobalData::FillGlobalData()
{
    // File names stay text, so they are only split and not read as numbers.
    _SeasonDataFileName          = Split(SeasonDataFileName);
    // Each list of levels is read by itself: if this one is malformed, the next is still read.
    _CustomFieldingRegUnlockLvls = ReadLevels(CustomFieldingRegUnlockLvls);
    _CustomFieldingPPUnlockLvls  = ReadLevels(CustomFieldingPPUnlockLvls);
}
