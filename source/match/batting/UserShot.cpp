/*
 * Turns the direction, shot type and foot that the player asks for into one shot of the tables. A
 * screen angle first becomes one that the striker sees; ChooseUserShot then finds the row of that
 * direction, narrows its shots by foot and by the ball's cell, and draws one of the nearest. A
 * wish that can't be matched ends as a leave. No state is kept between calls: tables and chance
 * are passed in.
 */
#include "match/batting/UserShot.h"

#include "core/defines/BatsmanAnimation.h"
#include "data/tables/BattingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "match/batting/BattingGrid.h"
#include "match/batting/Crease.h"

#include <algorithm>
#include <cmath>

using Defines::JoystickDirection;
using Defines::ProShotType;
using Defines::ShotType;

namespace
{
constexpr int UserLeave = static_cast<int>(BatsmanAnimation::kLeave_Defensive);

// Within so many degrees of the keeper, a shot may pass him on either side.
constexpr float PastKeeper = 5;

// fmod keeps the sign, so a negative rest needs a full turn more: -90 becomes 270.
float ToCircle(float degrees)
{
    const float turned = std::fmod(degrees, 360.0f);
    return turned < 0 ? turned + 360 : turned;
}

// Null if no row covers the angle. A row includes its angleMin but not its angleMax, so neighbours
// can share a border without both claiming it.
const BatsmanShotIndices* FindDirection(const GameDataReader& tables, float degrees)
{
    const auto is = [&](const BatsmanShotIndices& row) {
        return row.joystickDirection != JoystickDirection::Centre && static_cast<float>(row.angleMin) <= degrees &&
               degrees < static_cast<float>(row.angleMax);
    };
    const auto row = std::ranges::find_if(tables.GetBatsmanShotIndices(), is);
    return row == tables.GetBatsmanShotIndices().end() ? nullptr : &*row;
}

const std::vector<int>& GetShots(const BatsmanShotIndices& row, ShotType type)
{
    return type == ShotType::Stroke ? row.strokeShots : type == ShotType::Loft ? row.loftShots : row.pushShots;
}

// On the back foot the batsman punches a ball that he would otherwise drive, and down the pitch he drives one that he would
// otherwise punch. A ball at the chest can't be driven.
ProShotType ChooseFoot(int cell, ProShotType wanted)
{
    constexpr int     LowestOffBackFoot = 3;
    const ProShotType foot              = GetFootOf(cell);
    const bool        canHangBack       = foot == ProShotType::Frontfoot && BattingGrid.GetRow(cell) >= LowestOffBackFoot;
    if (wanted == ProShotType::Advanced && foot == ProShotType::BackFrontFoot)
        return ProShotType::Frontfoot;
    // Otherwise the ball's own foot wins: Backfoot against a front foot ball in row 2 still gives
    // Frontfoot.
    return canHangBack && wanted == ProShotType::Backfoot ? ProShotType::BackFrontFoot : foot;
}

// Draws one of the three whose place is nearest to the ball.
int ChooseNearestForUser(const ShotGridInfo& grids, std::vector<int> shots, Vector2 ball, Random& random)
{
    constexpr int Few     = 3;
    const auto    getMiss = [&](int shot) { return glm::distance(GetPlaceOf(grids, shot), ball); };
    std::ranges::stable_sort(shots, {}, getMiss);
    // The upper bound is exclusive, so two shots give 0 or 1. The list mustn't be empty.
    return shots[static_cast<std::size_t>(random.Int(0, std::min(Few, static_cast<int>(shots.size()))))];
}
}

float ToShotDegrees(float screenDegrees, Defines::BatsmanHand hand, bool isSeenFromBehind)
{
    // Seen from behind, up on the screen is towards the bowler, so 0 becomes 180. The leg sign
    // mirrors the sides for the hand, but straight stays straight: -180 comes back as 180.
    return ToCircle((isSeenFromBehind ? screenDegrees + 180 : screenDegrees) * GetLegSign(hand));
}

JoystickDirection GetShotDirection(const GameDataReader& tables, float degrees)
{
    const auto* row = FindDirection(tables, ToCircle(degrees));
    return row ? row->joystickDirection : JoystickDirection::Centre;
}

int ChooseLeave(Vector2 ball, bool mayDuck)
{
    constexpr float HeadWidth = 0.7f;
    const bool      isAtHead  = mayDuck && ball.y >= DuckedFrom && std::abs(ball.x - BatsmanLine) < HeadWidth;
    return isAtHead ? static_cast<int>(BatsmanAnimation::kDuck) : UserLeave;
}

Vector2 GetPlaceOf(const ShotGridInfo& grids, int shot)
{
    const auto index = static_cast<std::size_t>(shot);
    // A negative shot becomes a huge index in the cast, so it gets the zero place too.
    return index < grids.grids.size() ? BattingGrid.GetCenter(grids.grids[index].CenterGrid) : Vector2(0);
}

ChosenShot ChooseUserShot(GameDataReader& tables, const ShotGridInfo& grids, const ShotWish& wish, Vector2 ball, Random& random)
{
    ChosenShot  chosen{ .index = UserLeave, .degrees = ToCircle(wish.degrees) };
    const auto* direction = FindDirection(tables, chosen.degrees);
    if (!direction || wish.foot == ProShotType::Leave)
        return chosen;
    chosen.direction = direction->joystickDirection;

    std::vector<int> meant        = GetShots(*direction, wish.type);
    const bool       isPastKeeper = chosen.degrees < PastKeeper || chosen.degrees > 360 - PastKeeper;
    // Near the keeper, the shots of the other side join in. The extra degree matters at 0, whose
    // plain mirror image is 0 again: with it, 0 looks at 359, and 357 looks at 2.
    if (const auto* other = FindDirection(tables, ToCircle(-chosen.degrees - 1)); isPastKeeper && other && other != direction)
        meant.insert(meant.end(), GetShots(*other, wish.type).begin(), GetShots(*other, wish.type).end());

    // A copy, because GameDataReader uses its lists again for the next question.
    const int              cell  = BattingGrid.GetNearestCell(ball);
    const ProShotType      foot  = ChooseFoot(cell, wish.foot);
    const std::vector<int> made  = tables.GetShotIndices_BaseOnShotAndFootType(cell - 1, wish.type, foot);
    std::vector<int>       shots = tables.GetFilterShotBaseOnFootType(meant, wish.type, foot);
    if (shots.empty())
        return chosen;

    std::vector<int> fitting;
    std::ranges::copy_if(shots, std::back_inserter(fitting),
                         [&](int shot) { return std::ranges::find(made, shot) != made.end(); });
    // If none is made for this cell, every shot that passed the foot filter stays in the draw.
    chosen.index = ChooseNearestForUser(grids, fitting.empty() ? std::move(shots) : std::move(fitting), ball, random);

    // The shot decides on which side of the keeper the ball goes.
    const bool isToLeg = tables.GetBatsmanShotData(chosen.index)->projectionAngleMaxY < 180;
    // If 357 was asked for and a leg side shot is drawn, the ball goes to 3.
    if (isPastKeeper && isToLeg != (chosen.degrees < 180))
        chosen.degrees = ToCircle(-chosen.degrees);
    return chosen;
}

float GetShotAngle(float degrees, int deviation, Random& random)
{
    // Below 1, nothing is drawn from random. With a deviation of 5, 358 may get 4 more and come
    // out as 2.
    return deviation < 1 ? degrees : ToCircle(degrees + static_cast<float>(random.Int(-deviation, deviation + 1)));
}
