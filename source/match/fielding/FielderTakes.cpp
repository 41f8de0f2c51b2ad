#include "match/fielding/FielderTakes.h"

#include "data/tables/FieldingTables.h"
#include "data/tables/GameDataReader.h"
#include "match/fielding/CatchGrid.h"

#include <algorithm>
#include <cmath>

namespace
{
HandType GetOther(HandType hand)
{
    return hand == HandType::kLeft ? HandType::kRight : hand == HandType::kRight ? HandType::kLeft : hand;
}

void Add(std::vector<FielderTake>& takes, FielderTake take, bool isMirrored)
{
    const bool isKnown = std::ranges::any_of(
        takes, [&](const FielderTake& other) { return other.animation == take.animation && other.isMirrored == isMirrored; });
    if (isKnown || take.seconds <= 0)
        return;
    if (isMirrored)
    {
        take.isMirrored = true;
        take.hand       = GetOther(take.hand);
        take.reach.x *= -1;
    }
    takes.push_back(take);
}

FielderTake MakeTake(const GameDataReader& tables, FielderAnimation animation)
{
    const FielderAnimationData& row = tables.GetFielderAnimationData(animation);
    return { .animation = row.animId,
             .hand      = row.handType,
             .seconds   = row.perfectFrameTime,
             .reach     = row.reach,
             .isSlide   = animation == FielderAnimation::kSlidePickTurnRightSide ||
                        animation == FielderAnimation::kSlidePickTurnBackFrontSide };
}

void AddAll(std::vector<FielderTake>& takes, const GameDataReader& tables, const std::vector<FielderAnimation>& straight,
            const std::vector<FielderAnimation>& aside)
{
    for (const FielderAnimation animation : straight)
        Add(takes, MakeTake(tables, animation), false);
    for (const bool isMirrored : { false, true })
        for (const FielderAnimation animation : aside)
            Add(takes, MakeTake(tables, animation), isMirrored);
}
}

bool FielderTake::GetIsDive() const
{
    constexpr float FarAside = 1.15f, FarAhead = 3.3f;
    return std::abs(reach.x) > FarAside || reach.z > FarAhead;
}

FielderTakes FielderTakes::OfFielders(const GameDataReader& tables)
{
    FielderTakes all;
    for (int number = 1; number <= FielderCatchGrid.GetCount(); ++number)
    {
        const FielderStaticGridAnimLayout& cell = tables.GetFielderStaticGridAnimLayout(number);
        Band&                              band = all.m_Bands[static_cast<std::size_t>(FielderCatchGrid.GetRow(number))];
        all.m_Cells.push_back({ !cell.animInfo.empty(), cell.ShouldMiss(), cell.SillyPointShortLegMiss() });
        for (const AnimInfo& info : cell.animInfo)
            Add(band[static_cast<std::size_t>(Kind::Standing)], MakeTake(tables, static_cast<FielderAnimation>(info.animId)),
                cell.canMirror());
    }

    for (std::size_t i = 0; i < Bands; ++i)
        for (const FielderRunningAnimLayout& row : tables.GetFielderRunningAnimLayout())
            if (const float height = (static_cast<float>(i) + 0.5f) * BandHeight;
                height >= row.minHeight && height < row.maxHeight)
            {
                auto& [standing, pickUp, caught, chase] = all.m_Bands[i];
                AddAll(pickUp, tables, row.pickStraightAnimations, row.pickRightOrLeftAnimations);
                AddAll(caught, tables, row.catchStraightAnimations, row.catchRightOrLeftAnimations);
                AddAll(chase, tables, row.straightChaseAnimations, {});
            }
    return all;
}

FielderTakes FielderTakes::OfKeeper(const GameDataReader& tables)
{
    FielderTakes all;
    for (int number = 1; number <= KeeperCatchGrid.GetCount(); ++number)
    {
        const KeeperAnimationLayout& cell = tables.GetKeeperAnimationData(number);
        Band&                        band = all.m_Bands[static_cast<std::size_t>(KeeperCatchGrid.GetRow(number))];
        all.m_Cells.push_back({ .isReached = !cell.animFastBowler.empty() });
        for (const AnimInfo& info : cell.animFastBowler)
            Add(band[static_cast<std::size_t>(Kind::Standing)],
                { .animation = info.animId, .seconds = info.perfectTime, .reach = info.reach }, cell.isMirror());
    }
    return all;
}

const std::vector<FielderTake>& FielderTakes::Get(Kind kind, float height) const
{
    const auto band = static_cast<std::size_t>(std::max(0.0f, height / BandHeight));
    return m_Bands[std::min(band, Bands - 1)][static_cast<std::size_t>(kind)];
}

FielderTakes::Cell FielderTakes::GetCell(int number) const
{
    return number >= 1 && number <= std::ssize(m_Cells) ? m_Cells[static_cast<std::size_t>(number - 1)] : Cell{};
}
