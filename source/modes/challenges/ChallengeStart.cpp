#include "modes/challenges/ChallengeStart.h"

#include "core/defines/Constants.h"
#include "data/saves/CachedData.h"
#include "data/tables/GameDataReader.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "modes/challenges/ChallengeMatchData.h"
#include "modes/challenges/ChallengeProgress.h"
#include "modes/challenges/UIBuyEnergyView.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "setup/options/Grounds.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

namespace
{
// All of it or nothing. Beginning anew costs no second coin fee.
bool PayEntry(const ChallengeData& challenge, bool isUnderWay)
{
    ChallengeEnergy& energy = ChallengeEnergy::Instance();
    const int        coins  = isUnderWay ? 0 : challenge.EntryFees_Coins;
    if (!energy.GetIsUnlimited() && energy.GetCount() < challenge.EntryFees_Energy)
    {
        UIBuyEnergyView::Offer(true);
        return false;
    }
    if (coins > 0 && !PurchaseManager::Instance().TryPurchase(Wallet::Coins, coins, false))
    {
        PopupBuilder::ShowGenericIAPPopup(coins, "COINS", Wallet::Coins, StoreBundleType::Coins);
        return false;
    }
    return energy.Change(-challenge.EntryFees_Energy);
}

void MakeEntry(GameManager& game, const ChallengeMatchData& match)
{
    game.DeleteSavedMatch();
    game.Initialize(false, {}, true);
    game.userTeam         = match.settings.UserTeam;
    game.opponentTeam     = match.settings.OpponenetTeam;
    game.matchSettings    = MakeMatchSettings(match);
    game.tossResult       = match.settings.TossResult;
    game.isUserWonTheToss = match.settings.TossResult == Defines::TossResult::kUserWonTheTossAndDecidedToBat ||
                            match.settings.TossResult == Defines::TossResult::kUserWonTheTossAndDecidedToBowl;
    game.isUserBatting      = match.settings.isUserBatting;
    game.isTossScreenShown  = true;
    game.currentmatchNumber = ++game.GetUserProfile().noOfMatchesPlayed;
}
}

bool GetCanGoOn(int challengeNo)
{
    return LoadChallengeProgress(challengeNo).isChallengeInProgress;
}

void CountChallengeAttempt(int challengeNo)
{
    UserChallengePrefs prefs = LoadChallengePrefs();
    prefs.UpdateAttemptCounter(challengeNo, 1);
    SaveChallengePrefs(prefs);
}

int GetMarkedChallenge()
{
    return CachedData::Get<int>(Defines::kCurrentChallengeNoCacheKey);
}

void SetMarkedChallenge(int challengeNo)
{
    CachedData::Set(Defines::kCurrentChallengeNoCacheKey, challengeNo);
}

bool StartChallenge(int challengeNo, ChallengeStart how)
{
    GameManager&          game      = *GameManager::Instance();
    const GameDataReader& tables    = GameDataReader::Instance();
    const ChallengeData*  challenge = tables.GetChallengeDataWithNumber(challengeNo);
    if (!challenge)
        return false;
    const ChallengeMatchData match = LoadChallengeMatch(*challenge);
    if (const std::string fault = FindFault(*challenge, match, tables.LoadPlayerDetails(match.settings.UserTeam, false),
                                            tables.LoadPlayerDetails(match.settings.OpponenetTeam, false));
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

    const bool isUnderWay       = GetCanGoOn(challengeNo);
    game.currentChallengeNumber = challengeNo;
    if (!(isUnderWay && how == ChallengeStart::GoOn) && !PayEntry(*challenge, isUnderWay))
        return true;
    game.SetGameMode(Defines::GameMode::CHALLENGE_MODE);
    game.SetMatchType(Defines::MatchType::NORMAL);
    if (isUnderWay && how == ChallengeStart::GoOn)
        game.Initialize(false, {}, false);
    if (how == ChallengeStart::Anew || !game.isMatchActive)
    {
        MakeEntry(game, match);
        SaveChallengeProgress(challengeNo, { .isChallengeInProgress = true,
                                             .highestStarsScored    = LoadChallengeProgress(challengeNo).highestStarsScored });
        if (how == ChallengeStart::Anew)
            CountChallengeAttempt(challengeNo);
    }
    SetMarkedChallenge(challengeNo);
    UIBuyEnergyView::OnChallengeBegun();
    game.SaveUserProfileData();
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    return true;
}
