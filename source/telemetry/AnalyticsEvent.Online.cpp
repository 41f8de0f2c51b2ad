/*
 * Reports online play, from the guide's steps and the pro league to matchmaking, the match and its
 * stakes. Many events put GetVisitCount in the fourth place, with empty texts before it or further
 * values after it to keep it there. Match events read their settings through GetOnlineSettings,
 * and the matchmaking events read isFriendsMode and isJoinFriendsRoom, which must be set before
 * the call. ReportOnlineStep keeps its progress in m_OnlineStep and reports through FTUEEvents.
 */
#include "telemetry/AnalyticsEvent.h"
#include "core/defines/MatchSettings.h"
#include "engine/reflection/Type.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

// Gives rank and score in one text, so a score of 1200 ends it with "|1200". Without a game
// manager it is empty.
std::string AnalyticsEvent::GetLeague()
{
    GameManager* game = GameManager::Instance();
    if (!game)
        return "";
    const UserProfile& profile = game->GetUserProfile();
    return fmt::format("{}|{}", ToText(profile.mPPlayerRank), profile.cuurentLeagueScore);
}

namespace
{
// The fallback is static because a reference is returned, which would dangle with a local object.
// It reports "EASY" when there is no match.
const MatchSettings& GetOnlineSettings()
{
    static const MatchSettings s_None{ .difficulty = "EASY" };
    const GameManager*         game  = GameManager::Instance();
    const MatchSettings*       match = game ? game->GetMatchSettings() : nullptr;
    return match ? *match : s_None;
}

// Describes an amount for a report in the form GetRewardSlots takes. The wallet itself isn't
// changed.
ItemAttributes MakeReportedMoney(Wallet currency, int amount)
{
    return { .type = ItemType::Wallet, .subType = ToText(currency), .value = amount };
}
}

// Reports a step while the online guide is running. Once the state is None, calls are ignored and
// this method can't start the guide again; other code has to set the state first.
void AnalyticsEvent::ReportOnlineStep(OnlineStep step, Words detail)
{
    if (m_OnlineStep == OnlineStep::None)
        return;
    const bool isLast = step == OnlineStep::End || step == OnlineStep::TurnedBack;
    // The last step ends the guide but is still reported below, since the check for None came
    // earlier. Anything after it is dropped.
    m_OnlineStep      = isLast ? OnlineStep::None : step;
    // The number in the name is the enum's value, so step 3 is sent as "M_Step_3". Reordering
    // OnlineStep would change the reported names.
    FTUEEvents(fmt::format("M_Step_{}", static_cast<int>(step)), "Multi_FTUE", false, detail, "");
}

void AnalyticsEvent::MultiplayerStartClick(bool clickOnRank, Rewards rewards)
{
    Send("multiplayer_start_click", { ToFlag(clickOnRank), "", "", GetVisitCount() }, Tail::Full, GetRewardSlots("", rewards));
}

void AnalyticsEvent::MultiplayerCreateTeam(Words teamName, Words logoName, Words jerseyName)
{
    Send("multiplayer_create_team", { teamName, logoName, jerseyName, GetVisitCount() }, Tail::Full);
}

void AnalyticsEvent::StarterPackReceived(bool isStarterPackReceived)
{
    Send("starter_pack_recived", { ToFlag(isStarterPackReceived), "", "", GetVisitCount() }, Tail::Full);
}

void AnalyticsEvent::MultiplayerEnter(Words str)
{
    Send("multiplayer_enter", { str, GetLeague(), "", GetVisitCount() }, Tail::Full);
}

void AnalyticsEvent::OnProLeagueClick()
{
    Send("pro_league_click", { GetMatchNumber(), GetLeague(), "", GetVisitCount() }, Tail::Full);
}

void AnalyticsEvent::OnProLeagueUnlocked()
{
    Send("pro_league_unlocked", { GetMatchNumber(), "", "", GetVisitCount() }, Tail::Full);
}

void AnalyticsEvent::OnProLeaguePromote(MPPlayerRank newRank, MPPlayerRank oldRank, int score)
{
    // The new rank comes before the old one, and the score follows the visit count so that the
    // count stays fourth. OnProLeagueDemote uses the same layout.
    Send("pro_league_promote", { GetMatchNumber(), ToText(newRank), ToText(oldRank), GetVisitCount(), std::to_string(score) },
         Tail::Full);
}

void AnalyticsEvent::OnProLeagueDemote(MPPlayerRank newRank, MPPlayerRank oldRank, int score)
{
    Send("pro_league_demote", { GetMatchNumber(), ToText(newRank), ToText(oldRank), GetVisitCount(), std::to_string(score) },
         Tail::Full);
}

// Both arrays use the index 0 for premium, 1 for common and 2 for league jerseys.
void AnalyticsEvent::OnJerseyView(const std::array<int, 3>& availableCount, const std::array<int, 3>& ownedCount)
{
    const auto count = [&](const char* name, std::size_t kind) {
        // Owned comes before available, the reverse of the parameters: 2 owned of 10 premium
        // jerseys give "premium|2|10".
        return fmt::format("{}|{}|{}", name, ownedCount[kind], availableCount[kind]);
    };
    Send("jersey_inventory", { count("premium", 0), count("common", 1), count("league", 2) }, Tail::Account);
}

// The total is reported as given and isn't checked against the other four counts.
void AnalyticsEvent::OnPlayerManagementView(int all, int batsman, int bowlers, int allRounder, int wk)
{
    Send("multiplayer_playercard_inventory",
         { std::to_string(all), std::to_string(batsman), std::to_string(bowlers), std::to_string(allRounder),
           std::to_string(wk) },
         Tail::Account);
}

void AnalyticsEvent::OnMultiplayerOverSelection(int overs)
{
    Send("multi_player_over_selection", { fmt::format("{}_overs", overs) }, Tail::Full);
}

void AnalyticsEvent::MultiplayerMatchMakingInit(bool isBack, Words stadiumName)
{
    // "join" or "create" depends on isJoinFriendsRoom alone, so a match outside friends mode also
    // carries one of them.
    Send("multiplayer_matchmaking_init",
         { stadiumName + "|" + ToWord(isBack), ToWord(isFriendsMode), isJoinFriendsRoom ? "join" : "create", GetVisitCount() },
         Tail::Full);
}

void AnalyticsEvent::MultiplayerMatchmakingComplete(Words stadiumName)
{
    Send("multiplayer_matchmaking_complete",
         { stadiumName, ToWord(isFriendsMode), isJoinFriendsRoom ? "join" : "create", GetVisitCount() }, Tail::Full);
}

// Takes the challenge and room texts from the caller, while the two events above derive them from
// the shared flags.
void AnalyticsEvent::MultiplayerTimerunout(Words stadiumName, Words isChallenge, Words isCreateOrJoin)
{
    Send("multiplayer_timerunout", { stadiumName, isChallenge, isCreateOrJoin, GetVisitCount() }, Tail::Full);
}

void AnalyticsEvent::OnMultiplayerInviteCopyCode(bool isCopied, Words code)
{
    Send("invite_friends", { isCopied ? "copy" : "share", code, "", GetVisitCount() }, Tail::Full);
}

void AnalyticsEvent::OnChallangeFriendsButtonClick()
{
    Send("challenge_friend", { "start", "", "", GetMatchCount() }, Tail::Full);
}

void AnalyticsEvent::OnChallangeFriendsPopupAction(Words action)
{
    Send("challenge_friend_room", { action, "", "", GetMatchCount() }, Tail::Full);
}

void AnalyticsEvent::MultiplayerContractUpdate(Words updateType, Words noOfPlayer, Words playerName, Words noOfContracts)
{
    Send("multiplayer_contract_update", { updateType, noOfPlayer, playerName, GetVisitCount(), noOfContracts }, Tail::Full);
}

// Sends two events, first the conditions of the match and then the equipped buffs.
void AnalyticsEvent::MultiplayerMatchStart(Words timeOfDay, Words userUID, Words opponentUID, Names equippedBuffs)
{
    const MatchSettings& match = GetOnlineSettings();
    Record               rest;
    // The league has a slot of its own beyond the twelve values listed below, so it goes in by
    // number.
    rest[15] = GetLeague();
    Send("multiplayer_match_start",
         { GetMatchNumber(), ToWord(isFriendsMode), match.difficulty, GetVisitCount() + "|Manual", std::to_string(match.overs),
           "", ToText(static_cast<StadiumTags>(match.stadium)), timeOfDay, ToText(match.pitchType),
           std::to_string(match.weatherCondition), userUID, opponentUID },
         Tail::Full, rest);

    std::string counts;
    // These three buffs are always listed, with 0 if absent, and others are left out. Two bouncers
    // and one yorker give "Bouncer_Ball|2||Yorker_Ball|1||FullToss_Ball|0". The text is still
    // empty at the first buff, so no separator comes before it.
    for (const char* buff : { "Bouncer_Ball", "Yorker_Ball", "FullToss_Ball" })
        counts += fmt::format("{}{}|{}", counts.empty() ? "" : "||", buff, std::ranges::count(equippedBuffs, buff));
    Send("multiplayer_buffs_equipped", { GetMatchNumber(), counts }, Tail::Environment);
}

void AnalyticsEvent::MultiplayerMatchToss(Words toss_call, Words toss_status, Words action_choose)
{
    // The difficulty and the call share the third place, which leaves the fourth for the visit
    // count.
    Send("multiplayer_match_toss",
         { GetMatchNumber(), ToWord(isFriendsMode), GetOnlineSettings().difficulty + "|" + toss_call, GetVisitCount(),
           toss_status, action_choose },
         Tail::Full);
}

void AnalyticsEvent::MultiplayerMatchBattingOrder(Names playersName)
{
    Send("multiplayer_match_batting_order",
         { GetMatchNumber(), ToWord(isFriendsMode), GetOnlineSettings().difficulty, GetVisitCount() }, Tail::Full,
         ListPlayers(playersName, 5));
}

void AnalyticsEvent::OnMultiplayerMessageSend(Words opponentUid, Words userUid, int id)
{
    Send("message_send", { GetMatchNumber(), opponentUid, userUid, std::to_string(id) }, Tail::Full);
}

// Reports what the result brought or cost. It changes no balance, so paying out is up to other
// code.
void AnalyticsEvent::MultiplayerReward(MatchResult result, const OnlineStakes& stakes)
{
    const bool  isWon = result == MatchResult::Won;
    std::string visit = GetVisitCount();
    Record      rewards;
    // Extends the visit count with the tour, the trophies at stake and the wallet's trophies.
    // Visit "3", tour 2, 30 trophies and a balance of 150 give "3|T2|30|150". The balance is read
    // now, so it includes this match only if the caller has already booked it.
    const auto  tour = [&](int trophies) {
        GameManager* game = GameManager::Instance();
        return fmt::format("{}|T{}|{}|{}", visit, stakes.tour, trophies,
                           game ? game->GetUserWallet().Get(Wallet::Trophies) : 0);
    };
    // A win without a wager reports no rewards and keeps the plain visit count. With a wager of
    // 500 and a multiplier of 2 it reports 1000 coins and the trophies.
    if (isWon && stakes.wager >= 1)
    {
        visit   = tour(stakes.winTrophies);
        rewards = GetRewardSlots("source|", { MakeReportedMoney(Wallet::Coins, stakes.rewardMultiplier * stakes.wager),
                                              MakeReportedMoney(Wallet::Trophies, stakes.winTrophies) });
    }
    else if (result == MatchResult::Lose)
    {
        // A loss is reported with or without a wager, and lists the trophies but not the coins
        // that were staked. The amount is passed on with its sign unchanged.
        visit   = tour(stakes.lossTrophies);
        rewards = GetRewardSlots("sink|", { MakeReportedMoney(Wallet::Trophies, stakes.lossTrophies) });
    }
    else if (result == MatchResult::Draw && stakes.wager >= 1)
        rewards = GetRewardSlots("source|", { MakeReportedMoney(Wallet::Coins, stakes.wager) });

    // The reason follows the result even when no rewards are listed. A result other than these
    // three leaves it empty.
    const char* reason = isWon                         ? "match_win"
                         : result == MatchResult::Lose ? "match_lose"
                         : result == MatchResult::Draw ? "match_draw"
                                                       : "";
    Send("multiplayer_reward", { ToFlag(isWon), "multiplayer_Match_Result", reason, visit, GetMatchNumber() }, Tail::Full,
         rewards);
}

void AnalyticsEvent::MultiplayerLeaderboard(Names topPlayers)
{
    // A list of fewer than three players leaves the remaining places empty instead of reading past
    // its end. The third name is sent after the visit count to keep that count fourth.
    const auto name = [&topPlayers](std::size_t place) { return place < topPlayers.size() ? topPlayers[place] : ""; };
    Send("multiplayer_leaderboard", { "global", name(0), name(1), GetVisitCount(), name(2) }, Tail::Full);
}

void AnalyticsEvent::OnSubmitScore(Words currentRank, int currentScore)
{
    Send("pro_league_score", { GetMatchNumber(), currentRank, std::to_string(currentScore), GetVisitCount() }, Tail::Full);
}
