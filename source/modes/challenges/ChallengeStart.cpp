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
#include "user/manager/GameEntryPrefs.h"
#include "user/manager/GameManager.h"
#include "user/profile/ChallengeEnergy.h"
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

// Takes the whole price, or nothing.
bool PayEntry(const ChallengeData& challenge, bool isUnderWay)
{
    const int           coins = GetCoinFee(challenge, isUnderWay);
    const ChallengeLack lack  = FindLack(challenge, isUnderWay);
    if (lack == ChallengeLack::Energy)
        UIBuyEnergyView::Offer(true);
    else if (lack == ChallengeLack::Coins)
        PopupBuilder::ShowGenericIAPPopup(coins, "COINS", Wallet::Coins, StoreBundleType::Coins);
    return lack == ChallengeLack::Nothing &&
           (coins == 0 || PurchaseManager::Instance().TryPurchase(Wallet::Coins, coins, false)) &&
           ChallengeEnergy::Instance().Change(-challenge.EntryFees_Energy);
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
    const ChallengeEnergy& energy = ChallengeEnergy::Instance();
    if (!energy.GetIsUnlimited() && energy.GetCount() < challenge.EntryFees_Energy)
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

    const bool isUnderWay = GetCanGoOn(challengeNo);
    if (!(isUnderWay && how == ChallengeStart::GoOn) && !PayEntry(*challenge, isUnderWay))
        return true;
    game.SetMatchKind({ .gameMode = Defines::GameMode::CHALLENGE_MODE, .currentChallengeNumber = challengeNo });
    if (isUnderWay && how == ChallengeStart::GoOn)
        game.Initialize(false, {}, false);
    if (how == ChallengeStart::Anew || !game.GetMatchEntry().isMatchActive)
    {
        if (!game.BeginMatch(MakeEntry(match)))
            return false;
        game.CountMatch();
        SaveChallengeProgress(challengeNo, { .isChallengeInProgress = true,
                                             .highestStarsScored    = LoadChallengeProgress(challengeNo).highestStarsScored });
        if (how == ChallengeStart::Anew)
        {
            CountChallengeAttempt(challengeNo);
            UIBuyEnergyView::OnChallengeBegun();
        }
    }
    // The marker only moves for the player's next challenge, not for one that is played again.
    SetMarkedChallenge(challengeNo == LoadChallengePrefs().currentChallengeNo ? challengeNo : 0);
    game.SaveUserProfileData();
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    return true;
}
