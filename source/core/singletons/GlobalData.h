/*
 * Holds one set of table values as public members, with no checks or accessors. Numbers start at 0
 * or at a number given here, strings and vectors start empty, and reflection reaches the members
 * through the list in the .cpp file. FillGlobalData is the only step with logic: it derives the
 * vectors at the end from the three comma lists. A changed member name must be changed in that
 * list as well.
 */
#pragma once

#include <string>
#include <vector>

// Values of the table Data/MiscellaneousData. The game only reads the first two, and those that MiscellaneousDataHolder adds:
// changing the others has no effect.
struct GlobalData
{
    // Videos before a match of the legend campaign: what one gives, and how many there are a day
    int _RewardAmountAfterWatchAdLegendary = 0;
    // Both start at 0, so before the table is read they hold no usable amount or limit.
    int _WatchAdLimitInADayLegendary       = 0;

    // The game doesn't read the following ones.

    // Energy, and what play is worth
    int _MaxEnergy                 = 0;
    int _EnergyTime                = 0;
    int _RewardTime                = 0;
    // Multipliers are whole numbers here: an int can't hold 1.5.
    int _RPMultiPlier              = 0;
    int _XPMultiPlier              = 0;
    int _PRofGrindCurrency_Replay  = 0;
    int _PRofXP_Replay             = 0;
    int _RP_4s                     = 0;
    int _RP_6s                     = 0;
    int _FtueRewardXP              = 0;
    int _FtueRewardRP              = 0;
    int _FtueRewardPremiumCurrency = 0;

    // How often catches are dropped and held, and balls edged, in percent
    int _MaxAttemptToReduceDifficulty          = 0;
    // Three separate percentages, one for each difficulty. They needn't add up to 100.
    int _CatchDropProbabilityForEasy           = 0;
    int _CatchDropProbabilityForMedium         = 0;
    int _CatchDropProbabilityForHard           = 0;
    // One number covers early and late together, and the next one both of the "too" cases. The
    // edge fields below have a number for each of the four.
    int _CatchOutProbabilityForEarlyLate       = 0;
    int _CatchOutProbabilityForTooEarlyTooLate = 0;
    int _EdgeProbabilityForEarly               = 0;
    int _EdgeProbabilityForLate                = 0;
    int _EdgeProbabilityForTooEarly            = 0;
    int _EdgeProbabilityForTooLate             = 0;

    // Adverts and ratings
    int _RateUSMatchId                 = 0;
    // Two members and not a list: a third set would need another member and another FIELD line.
    int _RateUSSetId1                  = 0;
    int _RateUSSetId2                  = 0;
    // This and the limit below are the event's counterparts of the legend campaign's pair at the
    // top. Only that pair is read, so don't mix them up when changing a reward.
    int _RewardAmountAfterWatchAdEvent = 0;
    int _WatchAdLimitInADayEvent       = 0;
    int _BoundaryAdAnimation           = 0;

    // Numbers of the store's items and products
    std::vector<int> _RestorableStoreItemList;
    // From here to the gold pass, 0 means that the table hasn't given a number yet.
    int              _StoreItemIdForGrindCurrency                      = 0;
    int              _StoreItemIdForPremiumCurrency                    = 0;
    int              _StoreItemIdForEnergy                             = 0;
    int              _StoreItemIdForUnlimitedEnergy                    = 0;
    // Lower and upper end of one range of card ids. Change them together, since a lower end above
    // the upper one would leave no cards in it.
    int              _StoreItemCardIdRangeFrom                         = 0;
    int              _StoreItemCardRangeTo                             = 0;
    int              _StoreItemIdForXP                                 = 0;
    int              _StoreItemIdForRP                                 = 0;
    int              _StoreItemIdForEventTicket                        = 0;
    int              _StoreItemIdForLeagueTicket                       = 0;
    int              _StoreItemIdForChampionTicket                     = 0;
    int              _StoreItemIdForBoosterBonusBall                   = 0;
    int              _StoreItemIdForBoosterFreeHit                     = 0;
    int              _StoreItemIdForBoosterDoubleScore                 = 0;
    int              _StoreItemIdForFriendsTicket                      = 0;
    int              _StoreItemIdForSocialCurrency                     = 0;
    int              _StoreItemIdForStarterPack                        = 0;
    int              _StoreItemIdForReviveGem                          = 0;
    int              _StoreItemIdForFanPoint                           = 0;
    int              _StoreItemIdForPlayoffToken                       = 0;
    int              _StoreItemIdForGoldPass                           = 0;
    // The first store id with a number of its own, which stays unless something overwrites it. The
    // same goes for the ids below, down to the 100K tickets.
    int              _StoreItemIdForRXP                                = 99999;
    // The last number of the 8000 to 8013 series, though it is listed first. A new subscription
    // can't take 8013.
    int              _StoreItemIdForYearlyPremiumSubscriptionPack      = 8013;
    int              _StoreItemIdForPremiumSubscriptionPack            = 8000;
    int              _StoreItemIdForVIPSubscriptionPack                = 8001;
    int              _StoreItemIdForSubscriptionMonthlyAdfree          = 8002;
    // From here the packs come in pairs, the weekly one odd and the monthly one higher by one:
    // 8003 and 8004, up to 8011 and 8012. The advert-free pack before them has only a monthly
    // form.
    int              _StoreItemIdForSubscriptionWeeklyMiniTournament   = 8003;
    int              _StoreItemIdForSubscriptionMonthlyMiniTournament  = 8004;
    int              _StoreItemIdForSubscriptionWeeklyMegaTournament   = 8005;
    int              _StoreItemIdForSubscriptionMonthlyMegaTournament  = 8006;
    int              _StoreItemIdForSubscriptionWeeklyMiniLeague       = 8007;
    int              _StoreItemIdForSubscriptionMonthlyMiniLeague      = 8008;
    int              _StoreItemIdForSubscriptionWeeklyMegaLeague       = 8009;
    int              _StoreItemIdForSubscriptionMonthlyMegaLeague      = 8010;
    int              _StoreItemIdForSubscriptionWeeklyTournamentPack   = 8011;
    int              _StoreItemIdForSubscriptionMonthlyTournamentPack  = 8012;
    // These three item ids are from a range of their own, apart from the 8000s of the
    // subscriptions.
    int              _StoreItemIdForTournamentTickets                  = 70001;
    int              _StoreItemIdForTournamentPack                     = 70048;
    int              _StoreItemIdForTournamentPackDiscounted           = 70057;
    // A product id and not an item id, as for the discounted one below: 10003 and 10004 must not
    // be used where an item such as 70001 is expected.
    int              _StoreProductIdFor100KTournamentTickets           = 10003;
    int              _StoreProductIdFor100KTournamentTicketsDiscounted = 10004;

    // What subscribers are given
    int _ItemIdForSubscribedLegendFreeRevive             = 0;
    int _ItemIdForSubscribedPvpTeamSelection             = 0;
    int _ItemIdForSubscribedChampionsPvpEntry            = 0;
    int _ItemIdForSubscribedPvpCricketerHire             = 0;
    int _ItemIdForSubscribedPlayoffTeamSelection         = 0;
    int _ItemIdForSubscribedPlayoffCouponReward          = 0;
    int _ItemIdForSubscribedPlayoffUnlimitedEntry        = 0;
    int _ItemIdForSubscribedPlayoffRevive                = 0;
    int _ItemIdForSubscribedStopInterstitials            = 0;
    int _ItemIdForSubscribedQMTRevive                    = 0;
    int _ItemIdForSubscribedBattingPresetsPremiumFeature = 0;
    int _RewardIdForAdFreeFreePack                       = 10009;
    // The ten rewards from here on follow the order of the weekly and monthly subscriptions, and
    // each is 2008 above its subscription's item: 8003 goes with 10011, 8012 with 10020. Keep both
    // blocks in step. 10010 isn't used here.
    int _RewardIdForSubscribedWeeklyMiniTournament       = 10011;
    int _RewardIdForSubscribedMonthlyMiniTournament      = 10012;
    int _RewardIdForSubscribedWeeklyMegaTournament       = 10013;
    int _RewardIdForSubscribedMonthlyMegaTournament      = 10014;
    int _RewardIdForSubscribedWeeklyMiniLeague           = 10015;
    int _RewardIdForSubscribedMonthlyMiniLeague          = 10016;
    int _RewardIdForSubscribedWeeklyMegaLeague           = 10017;
    int _RewardIdForSubscribedMonthlyMegaLeague          = 10018;
    int _RewardIdForSubscribedWeeklyTournamentPack       = 10019;
    int _RewardIdForSubscribedMonthlyTournamentPack      = 10020;

    // Lists, with commas
    std::string SeasonDataFileName;
    // Kept as text such as "5,10". Code that needs numbers takes the vector of the same name with
    // an underscore.
    std::string CustomFieldingRegUnlockLvls;
    std::string CustomFieldingPPUnlockLvls;

    // Events and features
    int         _IsForceInbox                                      = 0;
    int         _RequiredLevelToChangeCPLTeam                      = 0;
    int         _TournamentEndNotificationDisplayTime              = 0;
    int         _TournamentParticipationEndNotificationDisplayTime = 0;
    int         _IsVyreAnalyticsEnabled                            = 0;
    int         _TargetFanPoints                                   = 0;
    int         _DefinedResetFanPoint                              = 0;
    // A string despite its name: it would have to be parsed before anything could count down with
    // it.
    std::string _FanPointResetTimer;
    std::string _NewTagWorldSeries;
    int         _RequiredLevelForSeriesEntry = 0;
    int         _ShowESportsTile             = 0;
    std::string _eSports_HomeTile;
    std::string _eSports_RegistrationTile;

    // The lists with commas, taken apart
    std::vector<std::string> _SeasonDataFileName;
    // Not registered for reflection, as the numbers come from the strings above. Changing a string
    // doesn't change its vector until FillGlobalData runs again.
    std::vector<int>         _CustomFieldingRegUnlockLvls;
    std::vector<int>         _CustomFieldingPPUnlockLvls;

    // Overwrites the three vectors, so anything added to them by hand is lost. Call it before the
    // first use of the lists.
    void FillGlobalData();  // after the table was read
};
