#include "economy/match/MatchSettlement.h"
#include "match/gameplay/MatchAccount.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "ui/guide/GuidedTour.h"
#include "user/manager/GameManager.h"
#include "user/profile/NewShotDiscoveredData.h"
#include "user/profile/UserCareer.h"
#include "user/profile/UserProfile.h"

namespace
{
// What the match tells the player's account.
class PlayersMatch : public MatchAccount
{
public:
    void OnMatchBegun() override
    {
        GetGame().GetUserProfile().userStatsManager.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
        GetGame().SaveUserProfileData();
        GetGame().SetIsMatchActive(true);
        GetGame().SaveGameEntryPrefs();
    }

    void OnInningsChanged(bool isUserBatting, bool isSaved) override
    {
        GetGame().SetIsUserBatting(isUserBatting);
        if (isSaved)
            GetGame().SaveGameEntryPrefs();
    }

    void OnMatchSaved() override { GetGame().SaveUserProfileData(); }

    void OnBallScored(const BallScored& ball) override
    {
        UserProfile& profile = GetGame().GetUserProfile();
        CountForCareer(profile.userStatsManager, ball);
        if (ball.isOverComplete && !ball.isSimulated && !GuidedTour::isFTUEPlaying())
            ++profile.noOfOveruserPlayed;
    }

    void OnInningsRestart(const MatchInfo& before, const MatchInfo& after) override
    {
        TakeBackFromCareer(GetGame().GetUserProfile().userStatsManager, before, after);
    }

    bool DiscoverShot(int shotIndex) override { return ::DiscoverShot(shotIndex); }

    Settlement Settle(const MatchInfo& match, MatchMode& mode) override { return SettleMatch(GetGame(), match, mode); }

    void Leave(Defines::SceneID next, bool isOver) override
    {
        GetGame().LoadLevelAsync(next);
        if (isOver)
            GetGame().Reset();
    }

private:
    static GameManager& GetGame() { return *GameManager::Instance(); }
};

PlayersMatch                s_PlayersMatch;
[[maybe_unused]] const bool s_IsAccountInstalled =
    MatchAccount::Install([]() -> MatchAccount* { return GameManager::Instance() ? &s_PlayersMatch : nullptr; });
}
