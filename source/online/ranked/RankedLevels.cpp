/*
 * Finds the player's level from his experience and league place, and hands out the gifts of the
 * levels he has reached. TakeRankedLevelUp gives what is due and saves it with the model, then
 * returns the news to be shown. The gift stays saved until ForgetRankedLevelUp, so news that
 * wasn't seen can be shown again without giving anything twice.
 */
#include "online/ranked/RankedLevels.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/Random.h"
#include "online/leagues/Leagues.h"
#include "online/ranked/Gifts.h"
#include "online/ranked/ShopTables.h"

namespace
{
template <class Item>
void GiveItem(const std::vector<Item>& items, int set, int id, std::vector<int>& owned, std::vector<int>& given)
{
    // An ID of 0 or more asks for a gift like that item, a negative one for a pick from the set. A
    // negative result means there's nothing to give.
    id = id >= 0 ? PickGiftLike(items, id, owned) : PickGift(items, set, owned);
    if (id < 0)
        return;
    // Added at once, so that the pick for a further level in the same change already knows of it.
    owned.push_back(id);
    given.push_back(id);
}

void GiveLevel(RankedUserModel& model, const RankedProgressionLevelData& level)
{
    RankedLevelGift&         gift   = model.levelGift;
    const RankedDataUpdater& team   = RankedDataUpdater::Instance();
    const GameDataReader&    tables = GameDataReader::Instance();
    // Noted before the early return below, so that a level without a pack also counts as given.
    model.un_lvl.push_back(level.UID);
    GiveItem(tables.jerseyData, level.Jersey, level.JerseyID, model.i_jer, gift.jerseys);
    GiveItem(ShopTables::Get().logos, level.Logo, level.LogoID, model.i_logos, gift.logos);
    GiveItem(ShopTables::Get().batStickers, level.Bat, level.BatID, model.i_bat, gift.bats);
    if (level.Pack == RankedCardType::None)
        return;
    RankedPlayerPicker picker(team.GetPlayerList(), team.GetInventory(), Random::Other());
    for (const RankedPlayerDatum* card : picker.GetPlayers(level.Pack))
    {
        model.Add(card->ID, card->CardType);
        gift.cards.push_back(card->ID);
    }
    // Items and cards of several levels add up in one gift, but the pack shown is that of the last
    // level that had one.
    gift.pack = level.Pack;
}
}

const RankedProgressionLevelData& GetRankedLevel()
{
    const RankedDataUpdater& team = RankedDataUpdater::Instance();
    return team.GetLadder().GetLevel(team.GetModel() ? static_cast<int>(team.GetModel()->exp) : 0,
                                     Leagues::Instance().GetPlace().value_or(0));
}

float GetRankedLevelProgress()
{
    const RankedProgressionLevelData& level = GetRankedLevel();
    const RankedUserModel*            model = RankedDataUpdater::Instance().GetModel();
    if (!model || level.Rank == PlayerRank::Legend || level.MaxValue <= level.MinValue)
        return 1;
    // From 100 to 200, an experience of 150 gives 0.5. The level depends on the league place too,
    // so the clamp covers experience outside its range.
    return Clamp01((static_cast<float>(model->exp) - static_cast<float>(level.MinValue)) /
                   static_cast<float>(level.MaxValue - level.MinValue));
}

bool GetIsAboveLadder()
{
    const RankedUserModel* model  = RankedDataUpdater::Instance().GetModel();
    const auto&            levels = RankedDataUpdater::Instance().GetLadder().levels;
    // Takes the last level as the highest, so the ladder must be in ascending order.
    return model && !levels.empty() && model->exp >= levels.back().MaxValue;
}

RankedCards RankedLevelUp::GetCards() const
{
    RankedCards cards;
    for (const int id : gift.cards)
        if (const RankedPlayerDatum* card = RankedDataUpdater::Instance().GetPlayerFromDatabase(id))
            cards.push_back(card);
    return cards;
}

std::optional<RankedLevelUp> TakeRankedLevelUp()
{
    RankedDataUpdater&     team  = RankedDataUpdater::Instance();
    const RankedUserModel* model = team.GetModel();
    if (!model || model->i_players.empty())
        return {};
    const RankedLadder& ladder = team.GetLadder();
    RankedLevelUp       news{ ladder.Find(model->shownLevel), &GetRankedLevel(), {} };
    if (!news.previous)
        news.previous = news.current;  // a save of an earlier version may have reached a level that has another place now

    std::vector<const RankedProgressionLevelData*> reached;
    // Collects skipped levels too: going from level 1 to 3 gives the gifts of 2 and 3. Those in
    // un_lvl have been given before.
    for (const RankedProgressionLevelData& level : ladder.levels)
        if (level.UID <= news.current->UID && std::ranges::count(model->un_lvl, level.UID) == 0)
            reached.push_back(&level);
    if (!reached.empty())
        team.Change([&](RankedUserModel& change) {
            for (const RankedProgressionLevelData* level : reached)
                GiveLevel(change, *level);
        });
    // Read after the change, which has just added the new gifts. Without a level above the last
    // one shown nothing is returned, though gifts may have been given.
    news.gift = model->levelGift;
    return news.current->UID > model->shownLevel ? std::optional(std::move(news)) : std::nullopt;
}

// Meanwhile the verdict on an earlier match may have brought the next level, which has a congratulation of its own.
void ForgetRankedLevelUp(const RankedLevelUp& seen)
{
    RankedDataUpdater::Instance().Change([&seen](RankedUserModel& model) {
        // Takes the level that was shown, not the present one, and empties the gift so that the
        // next one starts from nothing.
        model.shownLevel = seen.current->UID;
        model.levelGift  = {};
    });
}
