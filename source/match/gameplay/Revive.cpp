#include "match/gameplay/Revive.h"

#include "core/defines/MatchTerms.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchProgress.h"

namespace
{
struct ReviveRules
{
    std::array<int, 6> gems;
    AdPlacement        placement;
};
constexpr ReviveRules QuickMatchRevives{ { 2, 4, 8, 16, 32, 64 }, AdPlacement::QM_Revive };
constexpr ReviveRules SuperOverRevives{ { 2, 4, 8, 16, 32, 64 }, AdPlacement::SuperOver_Revive };
constexpr ReviveRules TestMatchRevives{ { 5, 5, 5, 5, 5, 5 }, AdPlacement::TT_Revive };

struct ReviveSlots
{
    int overs;
    int slots;
};
constexpr ReviveSlots SlotsByOvers[]{ { 1, 2 }, { 2, 2 }, { 5, 3 }, { 10, 5 }, { 20, 5 }, { 50, 6 } };
constexpr int         SlotsInATestInnings = 6;

const ReviveRules* FindReviveRules(const MatchTerms& terms)
{
    if (terms.GetIsMode(Defines::GameMode::SUPER_OVER))
        return &SuperOverRevives;
    if (terms.GetIsTest())
        return &TestMatchRevives;
    return terms.GetIsMode(Defines::GameMode::QUICK_MATCH) ? &QuickMatchRevives : nullptr;
}

int getReviveArrayLength(const MatchTerms& terms)
{
    if (terms.GetIsTest())
        return SlotsInATestInnings;
    const MatchSettings* settings = terms.GetSettings();
    const auto           row      = std::ranges::find(SlotsByOvers, settings ? settings->overs : 0, &ReviveSlots::overs);
    return row != std::end(SlotsByOvers) ? row->slots : 0;
}

MatchInfo* FindMatch()
{
    GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetMatchInfo() : nullptr;
}
}

std::optional<ReviveOffer> GetUsualReviveOffer(const MatchTerms& terms)
{
    const ReviveRules* rules = FindReviveRules(terms);
    const MatchInfo*   match = FindMatch();
    const int          slots = getReviveArrayLength(terms);
    if (!rules || !match || match->revives >= slots)
        return {};
    // Without a chance even to level the scores, the player would pay, and lose all the same.
    if (!match->laws.isTest && GetIsChase(*match) && !GetCanBeMade(*match, GetNeededRuns(*match) - 1))
        return {};
    return ReviveOffer{ match->revives, slots, rules->gems[static_cast<std::size_t>(match->revives)], rules->placement };
}

void CountUsualRevive()
{
    if (MatchInfo* match = FindMatch())
        ++match->revives;
}

std::optional<ReviveOffer> GetReviveOffer(const GamePlayController& play)
{
    if (play.GetTerms().GetIsOnline() || play.GetDrivers().striker != Driver::Local || !play.GetFlow().GetIsReviveOpen())
        return {};
    return play.GetMode().GetReviveOffer(play.GetTerms());
}

void Revive(GamePlayController& play)
{
    play.GetMode().OnRevived();
    play.GetFlow().Save();  // saved at once, or killing the game now would make the next revive cheaper
    play.GetFlow().CancelBall();
}
