#include "data/tables/FieldingTables.h"
#include "baker/TableFile.h"
#include "baker/match/ClipContact.h"
#include "baker/match/TakeRow.h"
#include "core/defines/FielderAnimation.h"
#include "core/defines/KeeperAnimation.h"
#include "engine/reflection/Reflect.h"
#include "match/fielding/CatchGrid.h"

#include <fmt/format.h>

namespace
{
struct Take
{
    int         animation = 0;
    TakeRow     row;
    ClipContact contact;
};

template <class Animation>
std::vector<Take> ReadTakes(Baking& baking, const std::string& clips)
{
    std::vector<Take> takes;
    for (const TakeRow& row : ReadRecord<std::vector<TakeRow>>(baking))
    {
        const std::optional<Animation> animation = FromText<Animation>(row.clip);
        if (!animation || *animation == Animation::kNone)
        {
            baking.Fail("There is no \"" + row.clip + "\" among the movements of " + Type::Of<Animation>().GetName() +
                        ". Correct the name.");
            continue;
        }
        const auto number = static_cast<int>(*animation);
        if (std::ranges::find(takes, number, &Take::animation) != takes.end())
            baking.Fail("\"" + row.clip + "\" stands there twice. Remove one.");
        takes.push_back({ number, row, FindContact(baking, clips + row.GetClipName(), { row.seconds, row.reach }) });
    }
    return takes;
}

// Cells are seen from in front of the player, so x is negative on his right.
std::vector<AnimInfo> FindTakes(const std::vector<Take>& takes, Vector2 place)
{
    std::vector<AnimInfo> found;
    for (const Take& take : takes)
    {
        const Vector2 miss = glm::abs(Vector2(std::abs(place.x), place.y) - Vector2(take.contact.place));
        if (take.row.covers.x > 0 && miss.x <= take.row.covers.x && miss.y <= take.row.covers.y)
            found.push_back({ take.animation, take.contact.seconds, take.contact.place });
    }
    return found;
}

bool GetIsOnLeft(Vector2 place)
{
    return place.x > 0.01f;
}

// Every ball that a standing player can reach with a dive or a jump needs an animation.
void CheckReach(Baking& baking, Vector2 place, bool isTaken)
{
    constexpr Vector2 Reach{ 2.2f, 2.3f };
    if (!isTaken && std::abs(place.x) <= Reach.x && place.y <= Reach.y)
        baking.Fail(fmt::format("Nothing takes a ball {:.2f} m to the side and {:.2f} m up. Let something near it cover more.",
                                std::abs(place.x), place.y));
}

void BakeFielders(Baking& baking)
{
    const std::vector<Take> takes = ReadTakes<FielderAnimation>(baking, "Clips/Fielding/");

    // Every animation has a row, even if it takes no ball.
    std::vector<FielderAnimationData> rows;
    for (const EnumValue& value : Type::Of<FielderAnimation>().GetEnumValues())
        if (value.value >= 0)
            rows.push_back({ GetClipName(value.name), static_cast<int>(value.value) });
    for (const Take& take : takes)
    {
        FielderAnimationData& row = rows[static_cast<std::size_t>(take.animation)];
        row.perfectFrameTime      = take.contact.seconds;
        row.distanceOffset        = std::max(0.0f, take.contact.place.z);
        row.handType              = take.row.hand;
        row.reach                 = take.contact.place;
    }
    WriteTable(baking, "Data/GamePlay/FielderAnimationData", rows);

    // The bowler uses the same animations, except those without the ball.
    constexpr auto LastShared = static_cast<std::size_t>(FielderAnimation::kSlidePickTurnRightSide);
    rows.resize(LastShared + 1);
    WriteTable(baking, "Data/GamePlay/BowlerFieldingAnimationData", rows);

    // Fielders at silly point and short leg have no time for distant balls.
    constexpr Vector2                        HelmetReach{ 1.1f, 1.6f };
    std::vector<FielderStaticGridAnimLayout> cells;
    for (int cell = 1; cell <= FielderCatchGrid.GetCount(); ++cell)
    {
        const Vector2                place = FielderCatchGrid.GetCenter(cell);
        FielderStaticGridAnimLayout& row   = cells.emplace_back();
        row.gridId                         = cell;
        row.animInfo                       = FindTakes(takes, place);
        row._canCollect                    = !row.animInfo.empty();
        row._mirror                        = GetIsOnLeft(place);
        row._SLMiss                        = std::abs(place.x) > HelmetReach.x || place.y > HelmetReach.y;
        CheckReach(baking, place, row.canCollect());
    }
    WriteTable(baking, "Data/GamePlay/FielderStaticGridAnimLayout", cells);
}

void BakeRunning(Baking& baking)
{
    std::vector<BowlerFieldingAnimLayout> bowler;
    for (const auto& band : PackRows<std::vector<FielderRunningAnimLayout>>(baking))
        bowler.push_back({ band.heightType, band.minHeight, band.maxHeight, band.pickRightOrLeftAnimations,
                           band.pickStraightAnimations, band.waitStraightAnimations });
    WriteTable(baking, "Data/GamePlay/BowlerFieldingAnimLayout", bowler);
}

void BakeKeeper(Baking& baking)
{
    const std::vector<Take> takes = ReadTakes<KeeperAnimation>(baking, "Clips/Keeping/");

    std::vector<KeeperAnimationLayout> cells;
    for (int cell = 1; cell <= KeeperCatchGrid.GetCount(); ++cell)
    {
        const Vector2          place = KeeperCatchGrid.GetCenter(cell);
        KeeperAnimationLayout& row   = cells.emplace_back();
        row.gridId                   = cell;
        row.animFastBowler           = FindTakes(takes, place);
        row._canCollect              = !row.animFastBowler.empty();
        row._isMirror                = GetIsOnLeft(place);
        CheckReach(baking, place, row.canCollect());
    }
    WriteTable(baking, "Data/GamePlay/KeeperAnimationLayout", cells);
}

const Recipe s_Fielders({ .files = "Data/GamePlay/Fielders.json", .stage = 1, .bake = &BakeFielders });
const Recipe s_Running({ .files = "Data/GamePlay/FielderRunningAnimLayout.json", .bake = &BakeRunning });
const Recipe s_KeeperRunning({ .files = "Data/GamePlay/KeeperFieldingAnimLayout.json",
                               .bake  = &PackRows<std::vector<KeeperFieldingAnimLayout>> });
const Recipe s_Keeper({ .files = "Data/GamePlay/Keeper.json", .stage = 1, .bake = &BakeKeeper });
}
