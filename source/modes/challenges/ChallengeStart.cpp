#include "modes/challenges/ChallengeStart.h"

#include "core/defines/Constants.h"
#include "core/defines/GameEntryPrefs.h"
#include "data/saves/CachedData.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TeamInfo.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "engine/time/Scheduler.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"
#include "modes/challenges/ChallengeMatchData.h"
#include "modes/challenges/ChallengeProgress.h"
#include "modes/challenges/UIBuyEnergyView.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "setup/options/Grounds.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

namespace
{
// Beginning a challenge again, while it is under way, costs no coins.
int GetCoinFee(const ChallengeData& challenge, bool isUnderWay)
{
    return isUnderWay ? 0 : challenge.EntryFees_Coins;
}

bool CheckCanPay(const ChallengeData& challenge, bool isUnderWay)
{
    const ChallengeLack lack = FindLack(challenge, isUnderWay);
    if (lack == ChallengeLack::Energy)
        UIBuyEnergyView::Offer(true);
    else if (lack == ChallengeLack::Coins)
        PopupBuilder::ShowGenericIAPPopup(GetCoinFee(challenge, isUnderWay), "COINS", Wallet::Coins, StoreBundleType::Coins);
    return lack == ChallengeLack::Nothing;
}

// Call it after CheckCanPay, so that neither payment can fail.
void PayEntry(const ChallengeData& challenge, bool isUnderWay)
{
    if (const int coins = GetCoinFee(challenge, isUnderWay); coins > 0)
        std::ignore = PurchaseManager::Instance().TryPurchase(Wallet::Coins, coins, false);
    std::ignore = ChallengeEnergy::Instance().Change(-challenge.EntryFees_Energy);
}

// Of the limited overs, whichever kind of match the player has looked at before.
std::vector<PlayerDetails> LoadSquad(int team)
{
    const TeamInfo* info = GameManager::Instance()->GetTeamInfo(team);
    return info ? GameDataReader::Instance().LoadPlayerDetails(*info, false) : std::vector<PlayerDetails>();
}

bool GetHasEleven(const std::vector<PlayerDetails>& saved, const ChallengeMatchData::Side& side)
{
    return std::ranges::all_of(saved, [&side](const PlayerDetails& player) {
        return std::ranges::count(side.batsmen, player.ID, &Match_Batsman_Stats::ID) > 0;
    });
}

using Score = std::array<int, 3>;  // runs, wickets, balls

template <class Innings>
Score GetScore(const Innings& innings)
{
    return { innings.TotalRuns, innings.TeamWickets, innings.TeamBallsFaced };
}

// The score that the player took over in the saved match.
Score GetStart(const MatchInfo& saved, const ChallengeMatchData& match, const ChallengeProgress& progress)
{
    if (progress.ballsAtStart >= 0)
        return { progress.runsAtStart, progress.wicketsAtStart, progress.ballsAtStart };
    const Score now = GetScore(saved.inningsData[match.innings.size() - 1]);
    return { now[0] - progress.teamRunsSinceChallengeStart, now[1] - progress.wicketsFallenSinceChallengeStart,
             now[2] - progress.ballsSinceChallengeStart };
}

// Whether the saved match began in this situation: an update may have changed the challenge since.
bool GetIsSame(const MatchInfo& saved, const ChallengeMatchData& match, const ChallengeProgress& progress)
{
    return saved.laws.overs == match.settings.overs && saved.userTeam == match.settings.UserTeam &&
           saved.opponentTeam == match.settings.OpponenetTeam && GetHasEleven(saved.userPlayerDetails, match.user) &&
           GetHasEleven(saved.opponentPlayerDetails, match.opponent) &&
           saved.GetIsUserBatting(static_cast<int>(match.innings.size()) - 1) == match.settings.isUserBatting &&
           (!match.GetIsChase() || GetScore(saved.inningsData.front()) == GetScore(match.innings.front())) &&
           GetStart(saved, match, progress) == GetScore(match.GetCurrentInnings());
}

bool GetCanResumeMatch(const ChallengeMatchData& match, const ChallengeProgress& progress)
{
    const std::optional<MatchInfo> saved = GameManager::Instance()->GetMatchEntry().isMatchActive ? LoadMatch() : std::nullopt;
    return saved && GetIsSame(*saved, match, progress);
}

// After a payment the player first sees the coins leave the counter.
void LoadChallengeScene(int paidCoins)
{
    constexpr float SecondsToSeePrice = 1;

    const auto load = [] { GameManager::Instance()->LoadLevelAsync(Defines::SceneID::GAMEPLAY); };
    if (paidCoins <= 0)
        return load();
    ResuableUIContainer::Show<Orvel::UI::ServerNotificationView>()->UpdateView("PLEASE WAIT...", true, SecondsToSeePrice);
    Scheduler::Get().AfterReal(SecondsToSeePrice, load);
}

GameEntryPrefs MakeEntry(const ChallengeMatchData& match)
{
    return { .userTeam          = match.settings.UserTeam,
             .opponentTeam      = match.settings.OpponenetTeam,
             .matchSettings     = MakeMatchSettings(match),
             .isUserBatting     = match.settings.isUserBatting,
             .tossResult        = match.settings.TossResult,
             .isTossScreenShown = true,
             .isUserWonTheToss  = GetHasUserWonToss(match.settings.TossResult) };
}
}

bool GetCanGoOn(int challengeNo)
{
    return LoadChallengeProgress(challengeNo).isChallengeInProgress;
}

ChallengeLack FindLack(const ChallengeData& challenge, bool isUnderWay)
{
    if (!ChallengeEnergy::Instance().GetCanSpend(challenge.EntryFees_Energy))
        return ChallengeLack::Energy;
    const UserWallet& wallet = GameManager::Instance()->GetUserWallet();
    return wallet.Get(Wallet::Coins) < GetCoinFee(challenge, isUnderWay) ? ChallengeLack::Coins : ChallengeLack::Nothing;
}

void CountChallengeAttempt(int challengeNo)
{
    UserChallengePrefs prefs = LoadChallengePrefs();
    prefs.UpdateAttemptCounter(challengeNo, 1);
    SaveChallengePrefs(prefs);
}

int GetMarkedChallenge()
{
    return CachedData::GetScrambled(Defines::kCurrentChallengeNoCacheKey);
}

void SetMarkedChallenge(int challengeNo)
{
    CachedData::SetScrambled(Defines::kCurrentChallengeNoCacheKey, challengeNo);
}

bool StartChallenge(int challengeNo, ChallengeStart how)
{
    GameManager&          game      = *GameManager::Instance();
    const GameDataReader& tables    = GameDataReader::Instance();
    const ChallengeData*  challenge = tables.GetChallengeDataWithNumber(challengeNo);
    if (!challenge)
        return false;
    const ChallengeMatchData match = LoadChallengeMatch(*challenge);
    if (const std::string fault =
            FindFault(*challenge, match, LoadSquad(match.settings.UserTeam), LoadSquad(match.settings.OpponenetTeam));
        !fault.empty())
    {
        Log::Error(fmt::format("Challenge {} can't be played: {}", challengeNo, fault));
        PopupBuilder::Reset()
            .SetTitle("ERROR")
            .SetDescription("This challenge doesn't add up, so it can't be played. You have paid nothing.")
            .SetButton("OK")
            .Show();
        return false;
    }
    if (!CheckGroundIsDownloaded(match.settings.stadium))
        return false;

    const ChallengeProgress progress = LoadChallengeProgress(challengeNo);
    const bool              isPaid   = progress.isChallengeInProgress && how == ChallengeStart::GoOn;
    if (!isPaid && !CheckCanPay(*challenge, progress.isChallengeInProgress))
        return true;
    const ProfileTransaction transaction;  // the price is saved after the challenge
    game.SetMatchKind({ .gameMode = Defines::GameMode::CHALLENGE_MODE, .currentChallengeNumber = challengeNo });
    if (isPaid)
        game.Initialize(false, {}, false);
    if (!isPaid || !GetCanResumeMatch(match, progress))
    {
        if (!game.BeginMatch(MakeEntry(match)))
            return false;
        game.CountMatch();
        SaveChallengeProgress(challengeNo,
                              { .isChallengeInProgress = true, .highestStarsScored = progress.highestStarsScored });
    }
    if (!isPaid)
    {
        CountChallengeAttempt(challengeNo);
        UIBuyEnergyView::OnChallengeBegun();
        PayEntry(*challenge, progress.isChallengeInProgress);
    }
    // The marker only moves for the player's next challenge, not for one that is played again.
    SetMarkedChallenge(challengeNo == LoadChallengePrefs().currentChallengeNo ? challengeNo : 0);
    LoadChallengeScene(isPaid ? 0 : GetCoinFee(*challenge, progress.isChallengeInProgress));
    return true;
}
