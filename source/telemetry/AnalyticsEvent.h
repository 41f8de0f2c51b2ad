#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchDefines.h"
#include "core/singletons/MonoSingleton.h"
#include "engine/time/RoutineId.h"
#include "telemetry/AnalyticsFile.h"
#include "telemetry/AnalyticsRecord.h"
#include "user/profile/InternetStatus.h"

#include <array>
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

enum class MPPlayerRank;
enum class TournamentType;

class VyreAnalytics;

// Reports events of the game, with one method for each kind. If the player allows it, events are sent to the game's server, if
// there is one, and written to a file on the device. Until the player has answered, they are kept in memory.
class AnalyticsEvent : public MonoSingleton<AnalyticsEvent>
{
    REFLECTED(AnalyticsEvent);

public:
    // A record has 21 texts: the event's name, 15 parameters, two for rewards, then the player's level and network, his
    // account, and the environment.
    static constexpr std::size_t FirstRewards    = 16;
    static constexpr std::size_t SecondRewards   = 17;
    static constexpr std::size_t LevelSlot       = 18;
    static constexpr std::size_t AccountSlot     = 19;
    static constexpr std::size_t EnvironmentSlot = 20;
    using Record                                 = AnalyticsRecord;

    void SendEvent(const Record& record);

    // The version of the terms that the player has accepted. The first kept all data on the device, and the second promised that
    // it holds no names, so nothing is sent before he has accepted the third.
    static constexpr const char* IsAcceptedPreference = "KEY_GDPR_ACCEPTED";
    static constexpr int         CurrentTerms         = 3;
    // 1: the player allows us to record how he plays. Asked at the first start, and changed in the settings.
    static constexpr const char* IsAllowedPreference = "KEY_STATISTICS_ALLOWED";

    // Call it when the player has answered. If he doesn't allow it, all earlier, waiting and future events are dropped.
    void StartSession(bool isAllowed);
    // Deletes all events that are kept on this device, also those that wait for the server.
    void Forget();

    using Words   = const std::string&;
    using Names   = const std::vector<std::string>&;  // eleven at most, one for each player
    using Rewards = const std::vector<ItemAttributes>&;

    // Writes an event to the file. `sink` is the name of the service for which it is meant; each has its own format.
    void  Note(std::string_view sink, std::string_view name, const std::map<std::string, std::string>& parameters);
    Words GetSessionId();                                      // of this run
    bool  GetHasSession() const { return isVyreSessionInit; }  // with the server

    // Launch, consent and account (AnalyticsEvent.App.cpp)
    void GameLaunchEvent(bool mGameLaunch);
    void GameFirstOpen();
    void DeviceDetails();
    void SplashLoadingInIt(Words loading_time);  // seconds
    void SplashLoadingComplete(Words loading_time);
    void OnPrivacyPolicyPopupShow();
    void OnPrivacyPolicyAction(Words action);  // "Agree", "Privacy" or "Quit"
    void OnLoginButtonClick();
    void OnGPGSAuth(bool status, Words msg);  // the server's answer; `msg` is the reason if it refuses
    void UserLogin(bool status);
    void userSignOut(Words login_type, Words username);
    void AppKill();
    void OnNetworkInterrupt(InternetStatus status, bool isDisconnected);
    void AddEvent(Words eventName);                                            // for the statistics of a social network
    void EventFailed(Words statusCode, Words statusMessage, std::string url);  // a request to the backend has finally failed

    // Screens and first steps
    void ShowScreenEvent(Words screenName) { _currentScreenName = screenName; }
    void ShowReusableUIEvent(Words popupName) { _currentPopupName = popupName; }
    void LandedOnHomeScreen(bool is_returning, float timeInSec);
    void FTUEEvents(Words indexString, Words ftueType, bool appMinimize, Words param3, Words param4);
    void OnControlChange(bool isSwipe, bool isAfterFtue);
    void OnRateUsPopupInvoke();
    void OnRateUsPopupAction(int stars, bool isRemindMeLater);

    // Store, prizes and adverts (AnalyticsEvent.Economy.cpp)
    void OnStoreClick();
    void OnNoAdsClicked();
    void OnNoAdsAction(Words str);
    void OnNoAdsAvailable(Words placementName);
    void RewardedAdlick(Words placementName);
    void RewardedAdServed(Words placementName, bool isServed);
    void InterstitialAds(Words placement, bool is_serveed, Words extraData);
    void OnWatchAdsCompletedEvent(Words adPlacement, Words adsStatus);
    void OnAutoplayCompleteAdAnalytics(Words adPlacement);  // also for a declaration and a revive
    void OnBuffEquippedRewardAdv(Words adPlacement, Rewards rewards);
    void OnBuffButtonClickQM(Words str);
    void OnSelectionOfBuffQM();
    void OnGatchUnlock(Words packName);
    void OnGatchOpen(Words packName);
    void OnGatchReward(Words packName, Rewards rewards);
    void OnJerseySelect(Words jerseyNameAvailibilty);
    void OnJerseyPurchase(Words category, Words jerseyName);
    void OnJerseyEquipped(Words category, Words jerseyName);
    void SuperDiscountClick();
    void SuperDiscountAction(Words action);
    void SuperDiscountBuyToken(int numOfTokens);
    void RenewContract(Words status, int noOfPlayers);
    void RenewContractClick(Words status, Words noOfPlayers, Words noOfContracts, Words msg, Words gemsStatus, int gemsSink);
    void LevelUpRewards(Rewards rewardsList);

    // Matches (AnalyticsEvent.Match.cpp)
    void TeamSelection(int userTeam, int opponentTeam);
    void QuickTestMatchTossAnalytics(Words toss_call, Words toss_status, Words action_choose);
    void QuickTestBattingOrderAnalytics(Words matchName, Words difficulty, Names playerData, Words squad_selection);
    void MatchAutoplay(Words autoplay_type);
    void MatchRestart();
    void MatchExit();
    void MatchWinAnalyticsReward(Defines::GameMode gameMode, Defines::MatchType matchType, Rewards rewardsList);
    void PracticeMatchEnter(Words loading_time);  // seconds
    void PracticeMatchDetails(Words actionChosen, Words batsmanDetails, Words bowlerDetails);
    void LegendaryProgression(Words journey_name, Words completed_matches, Words target_matches);
    void LegendaryReward(Rewards wonRewardList);

    // Tournaments (AnalyticsEvent.Tournament.cpp)
    void        TournamentUnlock(TournamentType type, Words unlockedBy, Rewards costs);  // no costs if videos have paid
    void        TournamentEnter(TournamentType type, bool isContinued);
    std::string GetMatchContext() const;  // the match's number, with its tournament if it has one
    std::string GetFixture() const;       // "India vs Pakistan", or "Asia Cup|IndiavsPakistan"

    // Online play (AnalyticsEvent.Online.cpp). The screen that creates or joins a room sets these. Scorecards and results of
    // online matches are reported like all others, in presentation/screens/MatchReports.h.
    bool isFriendsMode     = false;
    bool isJoinFriendsRoom = false;  // false: the player has created the room

    // The steps of a new player from the multiplayer home to the result of his first online match. Not reported in later
    // matches.
    enum class OnlineStep {
        None,
        Hub = 18,
        Tour,
        Search,
        TossCall = 22,
        TossChoice,
        LineUps,
        OpponentsChoice,
        MatchDetails,
        Openers,
        OpenersSent,
        Result,
        End,
        OpponentFound,
        TurnedBack
    };
    void BeginOnlineSteps() { m_OnlineStep = OnlineStep::Hub; }
    void ReportOnlineStep(OnlineStep step, Words detail);

    void MultiplayerStartClick(bool clickOnRank, Rewards rewards);
    void MultiplayerCreateTeam(Words teamName, Words logoName, Words jerseyName);
    void StarterPackReceived(bool isStarterPackReceived);
    void MultiplayerEnter(Words str);
    void OnJerseyView(const std::array<int, 3>& availableCount,
                      const std::array<int, 3>& ownedCount);  // premium, common, league
    void OnPlayerManagementView(int all, int batsman, int bowlers, int allRounder, int wk);
    void MultiplayerContractUpdate(Words updateType, Words noOfPlayer, Words playerName, Words noOfContracts);

    void OnMultiplayerOverSelection(int overs);
    void MultiplayerMatchMakingInit(bool isBack, Words stadiumName);
    void MultiplayerMatchmakingComplete(Words stadiumName);
    void MultiplayerTimerunout(Words stadiumName, Words isChallenge, Words isCreateOrJoin);
    void OnMultiplayerInviteCopyCode(bool isCopied, Words code);
    void OnChallangeFriendsButtonClick();
    void OnChallangeFriendsPopupAction(Words action);  // "create", "join" or "close"

    void MultiplayerMatchStart(Words timeOfDay, Words userUID, Words opponentUID, Names equippedBuffs);
    void MultiplayerMatchToss(Words toss_call, Words toss_status, Words action_choose);
    void MultiplayerMatchBattingOrder(Names playersName);
    void OnMultiplayerMessageSend(Words opponentUid, Words userUid, int id);

    struct OnlineStakes
    {
        int tour  = 0;  // from 1; 0: no tour
        int wager = 0, rewardMultiplier = 0;
        int winTrophies = 0, lossTrophies = 0;
    };
    void MultiplayerReward(MatchResult result, const OnlineStakes& stakes);  // when the reward is paid

    void MultiplayerLeaderboard(Names topPlayers);  // "NAME|trophies" of the first three
    void OnProLeagueClick();
    void OnProLeagueUnlocked();
    void OnProLeaguePromote(MPPlayerRank newRank, MPPlayerRank oldRank, int score);
    void OnProLeagueDemote(MPPlayerRank newRank, MPPlayerRank oldRank, int score);
    void OnSubmitScore(Words currentRank, int currentScore);

    // For events that other classes build themselves. `Tail` is which of the common parameters the event has.
    enum class Tail { Environment, Account, Full };
    void   Send(std::string_view name, std::initializer_list<std::string> own, Tail tail, const Record& rest = {});
    Record MakeRecord(std::string_view name, std::initializer_list<std::string> own, Tail tail, const Record& rest = {}) const;

    // Rewards that the player gets ("source|") or spends ("sink|").
    Record GetRewardSlots(std::string_view direction, Rewards rewards) const;

    // Texts that are used in many events
    static Record ListPlayers(Names texts, std::size_t firstSlot);  // eleven at most, one in each slot
    std::string   GetParamForLevelAndTourName() const;              // "12|wifi|Good|Online"
    std::string   GetFirstRewardsString(Rewards rewardsList) const;
    std::string   GetSecondRewardsString(Rewards rewardsList) const;
    std::string   GetNetworkStatus() const;  // "LocalAreaNetwork"
    Words         GetCurrentScreen() const { return _currentScreenName; }

    static std::string GetReachability();  // the same for other readers: "ReachableViaLocalAreaNetwork"
    static std::string GetMatchNumber();   // of the current match, or the last one
    static std::string GetMatchCount();    // of all matches
    static std::string GetVisitCount();    // to the online section
    static std::string GetLeague();        // "Gully|120"

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    static constexpr const char* EnvironmentName = "Production";

    static std::string GetModeOrMatch();  // in the legend's campaign also with the match
    static std::string GetAdContext(Words placement);
    static std::string ToFlag(bool value) { return value ? "True" : "False"; }
    static std::string ToWord(bool value) { return value ? "true" : "false"; }

    void StartClient();
    void OnSessionCreated(bool isInitialized);
    void OnQuitting();
    void CloseClient();  // called at the end of the game, after which there are no frames
    void NoteInCloud(const Record& record);
    void SendFailure(const Record& record);
    void UpdateGamePlayTime();

    Routine OnDisconnectTimerInterval();

    std::string                  _currentScreenName;
    std::string                  _currentPopupName;
    std::string                  m_TournamentStatus;     // how the player entered the last tournament
    std::deque<Record>           m_PendingEvents;        // kept until the player has answered
    std::deque<Record>           pendingVyreEventsList;  // kept until the server has accepted the session
    Handle<VyreAnalytics>        m_Client;               // null without a server
    std::optional<AnalyticsFile> m_File;
    std::string                  m_SessionId;
    bool                         m_IsSessionInit                = false;
    bool                         m_IsQuitting                   = false;
    bool                         isVyreSessionInit              = false;
    OnlineStep                   m_OnlineStep                   = OnlineStep::None;
    RoutineId                    disconnectionIntervalCoroutine = RoutineId::None;
    float                        disconnectionIntervalTime      = 0;  // seconds since the connection was lost
};
