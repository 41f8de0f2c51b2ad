/*
 * Answers questions about the match, the teams, the quality tiers and the player's progress for
 * code that only knows GameContext. The function installed at start-up looks for the manager at
 * each call and gives null while there is none.
 */
#include "user/manager/GameManager.h"
#include "core/context/GameContext.h"
#include "user/profile/UserProfile.h"

namespace
{
class ManagerContext : public GameContext
{
public:
    bool GetHasGame() const override { return true; }

    const MatchTerms& GetMatchTerms() const override { return GetGame().GetMatchTerms(); }
    const TeamInfo*   GetTeamInfo(int teamId) const override { return GetGame().GetTeamInfo(teamId); }

    const std::vector<TeamInfo>* GetTeams() const override { return &GetGame().GetTeams(); }

    ShaderTier GetShaderTier() const override { return GetGame().ActiveShaderTier; }
    MemoryTier GetMemoryTier() const override { return GetGame().ActiveMemoryTier; }

    // Needs the profile, which the manager loads in OnStart, while the context is there from
    // OnCreate on. The same holds for GetXP.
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
