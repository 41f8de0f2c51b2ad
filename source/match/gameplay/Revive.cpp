#include "match/gameplay/Revive.h"

#include "engine/files/Preferences.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchMode.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

namespace
{
struct ReviveRules
{
    const char*        counter;  // a preference
    std::array<int, 6> gems;
    AdPlacement        placement;
};
constexpr ReviveRules QuickMatchRevives{ "TOTAL_REVIVES_IN_QUICK_MATCH", { 2, 4, 8, 16, 32, 64 }, AdPlacement::QM_Revive };
constexpr ReviveRules SuperOverRevives{ "TOTAL_REVIVES_IN_SUPER_OVER", { 2, 4, 8, 16, 32, 64 }, AdPlacement::SuperOver_Revive };
constexpr ReviveRules TestMatchRevives{ "TOTAL_REVIVES_IN_TEST_MATCH", { 5, 5, 5, 5, 5, 5 }, AdPlacement::TT_Revive };

struct ReviveSlots
{
    int overs;
    int slots;
};
constexpr ReviveSlots SlotsByOvers[]{ { 1, 2 }, { 2, 2 }, { 5, 3 }, { 10, 5 }, { 20, 5 }, { 50, 6 } };
constexpr int         SlotsInATestInnings = 6;

const ReviveRules* FindReviveRules(const GameManager& game)
{
    if (game.GetGameMode() == Defines::GameMode::SUPER_OVER)
        return &SuperOverRevives;
    if (game.GetMatchType() == Defines::MatchType::TEST_MATCH)
        return &TestMatchRevives;
    return game.GetGameMode() == Defines::GameMode::QUICK_MATCH ? &QuickMatchRevives : nullptr;
}

int getReviveArrayLength(const GameManager& game)
{
    if (game.GetMatchType() == Defines::MatchType::TEST_MATCH)
        return SlotsInATestInnings;
    const auto row = std::ranges::find(SlotsByOvers, game.matchSettings ? game.matchSettings->overs : 0, &ReviveSlots::overs);
    return row != std::end(SlotsByOvers) ? row->slots : 0;
}
}

std::optional<ReviveOffer> GetUsualReviveOffer(const GameManager& game)
{
    const ReviveRules* rules = FindReviveRules(game);
    if (!rules)
        return {};
    const int done  = std::max(Preferences::Get().GetInt(rules->counter), 0);
    const int slots = getReviveArrayLength(game);
    if (done >= slots)
        return {};
    return ReviveOffer{ done, slots, rules->gems[static_cast<std::size_t>(done)], rules->placement };
}

void CountUsualRevive(const GameManager& game)
{
    if (const ReviveRules* rules = FindReviveRules(game))
        Preferences::Get().SetInt(rules->counter, Preferences::Get().GetInt(rules->counter) + 1);
}

void ResetUsualRevives(const GameManager& game)
{
    if (const ReviveRules* rules = FindReviveRules(game))
        Preferences::Get().SetInt(rules->counter, 0);
}

std::optional<ReviveOffer> GetReviveOffer(const GamePlayController& play)
{
    const GameManager* game = GameManager::Instance();
    if (!game || !game->IsSinglePlayer() || play.GetDrivers().striker != Driver::Local || !play.GetFlow().GetIsReviveOpen())
        return {};
    return play.GetMode().GetReviveOffer(*game);
}

bool Revive(GamePlayController& play, RevivePayment payment)
{
    const std::optional<ReviveOffer> offer = GetReviveOffer(play);
    GameManager*                     game  = GameManager::Instance();
    if (!offer || (payment == RevivePayment::Gems && !game->GetUserWallet().Substract(Wallet::Gems, offer->gems)))
        return false;
    game->SaveUserProfileData();
    play.GetMode().OnRevived(*game);
    play.GetFlow().CancelBall();
    return true;
}
