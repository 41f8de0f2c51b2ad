#include "online/ranked/RankedSeason.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/Words.h"
#include "online/leagues/Leagues.h"
#include "online/ranked/Gifts.h"
#include "online/ranked/RankedLevels.h"
#include "online/ranked/ShopTables.h"
#include "user/remote/RemoteConfigHandler.h"

#include <numeric>

namespace
{
constexpr const char* SeasonKey = "globalSeason";

SeasonGifts ChooseGifts(const SeasonGifts& ofRank, const RankedUserModel& team)
{
    const ShopTables& tables = ShopTables::Get();
    return { .rank         = ofRank.rank,
             .jerseyId     = PickGiftLike(GameDataReader::Instance().jerseyData, ofRank.jerseyId, team.i_jer),
             .logoId       = PickGiftLike(tables.logos, ofRank.logoId, team.i_logos),
             .batStickerId = PickGiftLike(tables.batStickers, ofRank.batStickerId, team.i_bat) };
}

// If the team already wears an item of this kind, it wears the new one at once.
void Give(int id, std::vector<int>& owned, int& worn)
{
    if (id < 0)
        return;
    owned.push_back(id);
    if (worn >= 0)
        worn = id;
}
}

int GetRankedSeason()
{
    return std::max(ReadNumber<int>(RemoteConfigHandler::Instance().GetStringValue(SeasonKey)).value_or(0), 0);
}

std::optional<RankedSeasonChange> GetRankedSeasonChange()
{
    RankedDataUpdater& team   = RankedDataUpdater::Instance();
    const int          season = GetRankedSeason();
    if (!team.GetModel() || season <= team.GetModel()->curSeason)
        return {};
    // This team was made without a server, so it didn't take part in an earlier season.
    if (team.GetModel()->curSeason == 0)
    {
        team.Change([season](RankedUserModel& model) { model.curSeason = season; });
        return {};
    }

    // Legends and aces only differ by their place on the leaderboard, and get different gifts. So this waits for the server's
    // first answer.
    if (GetIsAboveLadder() && !Leagues::Instance().GetPlace() && !RemoteConfigHandler::Instance().disableMPRankLeaderBoard)
        return {};

    std::vector<SeasonGifts>       gifts;
    std::vector<SeasonChangeLevel> steps;
    if (!LoadTable("Data/SeasonGifts", gifts) || !LoadTable("Data/SeasonChangeLevel", steps))
        return {};
    const RankedProgressionLevelData& now = GetRankedLevel();
    RankedSeasonChange                change{ season, &now, {} };
    if (const auto gift = std::ranges::find(gifts, now.Rank, &SeasonGifts::rank); gift != gifts.end())
        change.gift = ChooseGifts(*gift, *team.GetModel());
    int from = -1;
    for (const SeasonChangeLevel& step : steps)
        if (step.currentLevel <= now.UID && step.currentLevel > from)
            if (const RankedProgressionLevelData* level = team.GetLadder().Find(step.downgradTo))
            {
                from         = step.currentLevel;
                change.level = level;
            }
    return change;
}

void TakeRankedSeasonChange(const RankedSeasonChange& change)
{
    RankedDataUpdater::Instance().Change([&change](RankedUserModel& model) {
        model.curSeason  = change.season;
        model.exp        = change.level->MinValue;
        model.shownLevel = change.level->UID;
        model.levelGift  = {};
        // The levels above it reward the team again.
        model.un_lvl.resize(static_cast<std::size_t>(change.level->UID) + 1);
        std::iota(model.un_lvl.begin(), model.un_lvl.end(), 0);
        Give(change.gift.jerseyId, model.i_jer, model.s_jer_id);
        Give(change.gift.logoId, model.i_logos, model.s_logo_id);
        Give(change.gift.batStickerId, model.i_bat, model.s_bat);
    });
}
