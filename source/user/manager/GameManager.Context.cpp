#include "user/manager/GameManager.h"
#include "core/context/GameContext.h"
#include "core/defines/GameEntryPrefs.h"
#include "user/profile/UserProfile.h"

namespace
{
class ManagerContext : public GameContext
{
public:
    bool GetHasGame() const override { return true; }

    Defines::GameMode  GetGameMode() const override { return GetGame().GetGameMode(); }
    Defines::MatchType GetMatchType() const override { return GetGame().GetMatchType(); }
    bool               GetIsHighlightMatch() const override { return GetGame().isHighlightMatch; }
    const TeamInfo*    GetTeamInfo(int teamId) const override { return GetGame().GetTeamInfo(teamId); }

    const MatchSettings* GetMatchSettings() const override { return GetGame().GetMatchSettings(); }

    std::span<const int> GetSelectedSquad(bool isUserTeam) const override
    {
        return isUserTeam ? GetGame().GetMatchEntry().userSelectedSquad : GetGame().GetMatchEntry().opponentSelectedSquad;
    }

    int  GetPlayerLevel() const override { return GetGame().GetUserProfile().playerLevel; }
    int  GetXP() const override { return GetGame().GetUserWallet().Get(Wallet::XP); }
    bool GetHidesServerNews() const override { return GetGame().dontShowMPReconnectionUI; }

private:
    static GameManager& GetGame() { return *GameManager::Instance(); }
};

const ManagerContext        s_ManagerContext;
[[maybe_unused]] const bool s_IsContextInstalled =
    GameContext::Install([]() -> const GameContext* { return GameManager::Instance() ? &s_ManagerContext : nullptr; });
}
