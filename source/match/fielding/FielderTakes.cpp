#include "match/fielding/FielderTakes.h"

#include "data/tables/FieldingTables.h"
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
    const GameDataReader::FielderAnimationData& row = tables.GetFielderAnimationData(animation);
    return { .animation = row.animId,
             .hand      = row.handType,
             .seconds   = row.perfectFrameTime,
             .reach     = row.reach,
             .isSlide   = animation == FielderAnimation::kSlidePickTurnRightSide ||
                        animation == FielderAnimation::kSlidePickTurnBackFrontSide };
}

// What the keeper runs for he takes as fielders do.
FielderTake MakeTake(const GameDataReader& tables, KeeperAnimation animation)
{
    constexpr std::pair<KeeperAnimation, FielderAnimation> Same[]{
        { KeeperAnimation::PickStraightGround, FielderAnimation::kPickBothHandRightDirection_Variation1 },
        { KeeperAnimation::PickStraightKnee, FielderAnimation::kPickKneeStraight },
        { KeeperAnimation::PickStraightWaist, FielderAnimation::kPickWaistStraight },
        { KeeperAnimation::PickStraightChest, FielderAnimation::kPickChestStraight },
        { KeeperAnimation::PickRightGroundOneHand, FielderAnimation::kPickTurnRightHand },
        { KeeperAnimation::PickRightKnee, FielderAnimation::kPickKneeRight },
        { KeeperAnimation::PickRightWaist, FielderAnimation::kPickWaistRight },
        { KeeperAnimation::PickRightChest, FielderAnimation::kPickChestRight },
        { KeeperAnimation::CatchStraightHead, FielderAnimation::kCatchChestStraight },
        { KeeperAnimation::CatchStraightAboveHead, FielderAnimation::kAboveHeadCatch },
    };
    const auto same = std::ranges::find(Same, animation, &std::pair<KeeperAnimation, FielderAnimation>::first);
    if (same == std::end(Same))
        return {};
    FielderTake take = MakeTake(tables, same->second);
    take.animation   = static_cast<int>(animation);
    return take;
}

template <class Animation>
void AddAll(std::vector<FielderTake>& takes, const GameDataReader& tables, const std::vector<Animation>& straight,
            const std::vector<Animation>& aside)
{
    for (const Animation animation : straight)
        Add(takes, MakeTake(tables, animation), false);
    for (const bool isMirrored : { false, true })
        for (const Animation animation : aside)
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
        const GameDataReader::FielderStaticGridAnimLayout& cell = tables.GetFielderStaticGridAnimLayout(number);
        Band& band = all.m_Bands[static_cast<std::size_t>(FielderCatchGrid.GetRow(number))];
        for (const GameDataReader::AnimInfo& info : cell.animInfo)
            Add(band[static_cast<std::size_t>(Kind::Standing)], MakeTake(tables, static_cast<FielderAnimation>(info.animId)),
                cell.canMirror());
    }

    for (std::size_t i = 0; i < Bands; ++i)
        for (const GameDataReader::FielderRunningAnimLayout& row : tables.GetFielderRunningAnimLayout())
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
        const GameDataReader::KeeperAnimationLayout& cell = tables.GetKeeperAnimationData(number);
        Band& band = all.m_Bands[static_cast<std::size_t>(KeeperCatchGrid.GetRow(number))];
        for (const GameDataReader::AnimInfo& info : cell.animFastBowler)
            Add(band[static_cast<std::size_t>(Kind::Standing)],
                { .animation = info.animId, .seconds = info.perfectTime, .reach = info.reach }, cell.isMirror());
    }

    for (std::size_t i = 0; i < Bands; ++i)
        for (const GameDataReader::KeeperFieldingAnimLayout& row : tables.GetKeeperFieldingAnimLayout())
            if (const float height = (static_cast<float>(i) + 0.5f) * BandHeight;
                height >= row.minHeight && height < row.maxHeight)
            {
                auto& [standing, pickUp, caught, chase] = all.m_Bands[i];
                AddAll(pickUp, tables, row.pickStraightAnimations, row.pickRightOrLeftAnimations);
                caught = chase = pickUp;
            }
    return all;
}

const std::vector<FielderTake>& FielderTakes::Get(Kind kind, float height) const
{
    const auto band = static_cast<std::size_t>(std::max(0.0f, height / BandHeight));
    return m_Bands[std::min(band, Bands - 1)][static_cast<std::size_t>(kind)];
}
