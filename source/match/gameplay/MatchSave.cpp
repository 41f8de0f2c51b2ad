#include "match/gameplay/MatchSave.h"

#include "data/saves/GamePrefsManager.h"
#include "engine/Log.h"
#include "engine/reflection/Type.h"
#include "match/manager/GameManager.h"

namespace
{
DocumentOptions GetDocument()
{
    const GameManager* game = GameManager::Instance();
    return { .customName = ToText(game ? game->GetGameMode() : Defines::GameMode::QUICK_MATCH), .addGameMode = true };
}

bool GetIsOrder(BattingOrder order)
{
    std::ranges::sort(order);
    for (std::size_t place = 0; place < order.size(); ++place)
        if (order[place] != static_cast<int>(place))
            return false;
    return true;
}

// A save may come from another device or from a curious player: everything that play counts on is looked at once.
bool GetIsPlayable(const MatchInfo& match)
{
    constexpr int Players   = std::tuple_size_v<BattingOrder>;
    const auto    isEleven  = [](const auto& records) { return records.size() == Players; };
    const auto    isPlace   = [](int place) { return place >= -1 && place < Players; };
    const bool    hasSecond = match.currentInningsIndex >= 2;

    return match.currentInningsIndex >= 0 && match.currentInningsIndex < static_cast<int>(match.inningsData.size()) &&
           match.currentBattingOrderIndex >= 0 && match.currentBattingOrderIndex <= Players && match.laws.overs > 0 &&
           match.userTeam != match.opponentTeam && isEleven(match.userPlayerDetails) && isEleven(match.opponentPlayerDetails) &&
           isEleven(match.userBatsmenStats) && isEleven(match.opponentBatsmenStats) && isEleven(match.userBowlerStats) &&
           isEleven(match.opponentBowlerStats) &&
           (!hasSecond || (isEleven(match.userBatsmenStats2ndInnings) && isEleven(match.opponentBatsmenStats2ndInnings) &&
                           isEleven(match.userBowlerStats2ndInnings) && isEleven(match.opponentBowlerStats2ndInnings))) &&
           GetIsOrder(match.userteamBattingOrder) && GetIsOrder(match.userteamBattingOrder2ndInnings) &&
           GetIsOrder(match.opponentteamBattingOrder) && std::ranges::all_of(match.batsmenInTheMiddle, isPlace) &&
           isPlace(match.bowlerInTheMiddle) && match.GetInnings().TeamWickets >= 0;
}
}

bool SaveMatch(const MatchInfo& match)
{
    return GamePrefsManager::Instance().Save<InGameDataPrefs>(match, GetDocument());
}

std::optional<MatchInfo> LoadMatch()
{
    std::optional<InGameDataPrefs> saved = GamePrefsManager::Instance().Load<InGameDataPrefs>(GetDocument());
    if (!saved)
        return {};
    MatchInfo match(std::move(*saved));
    if (GetIsPlayable(match))
        return match;
    Log::Error("The saved match is incomplete: a new one begins.");
    return {};
}

void DeleteSavedMatch()
{
    GamePrefsManager::Instance().Delete<InGameDataPrefs>(GetDocument());
}
