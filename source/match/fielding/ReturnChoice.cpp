#include "match/fielding/ReturnChoice.h"

#include "core/util/MathUtilities.h"
#include "match/ball/Stumps.h"
#include "match/fielding/Gathering.h"

bool GetIsHeld(const Gathering& gathering, int rating, float randomiser)
{
    constexpr float Perfect = 110;
    constexpr float Sitter = 0.02f, Diving = 0.22f, OneHanded = 0.1f, Hurried = 0.15f;
    constexpr float SecondsToJudge = 0.6f;

    const float dropped = Sitter + (gathering.take.GetIsDive() ? Diving : 0) +
                          (gathering.take.hand == HandType::kBoth ? 0 : OneHanded) +
                          (gathering.takeTime < SecondsToJudge ? Hurried : 0);
    return randomiser >= dropped * 2 * (1 - static_cast<float>(rating) / Perfect);
}

bool GetIsThrown(Vector3 place, bool areRunning, float randomiser)
{
    constexpr float Far = 40, Near = 16;  // metres: from the middle, and from the keeper

    if (areRunning || glm::length(place) >= Far)
        return true;
    return MathUtilities::GetDistanceExcludingYAxis(place, { 0, 0, StumpsZ }) >= Near && randomiser > 0.5f;
}

ThrowType GetThrowWithinReach(ThrowType wanted, Vector3 place, int rating, float aim)
{
    constexpr float Surest = 0.85f, Perfect = 95, Never = 40;  // of all throws, rating, metres

    const bool isAtKeepers = wanted == ThrowType::kDirectThrowAtKeeperStump;
    if (!isAtKeepers && wanted != ThrowType::kDirectThrowAtBowlerStump)
        return wanted;
    const float distance = MathUtilities::GetDistanceExcludingYAxis(place, { 0, 0, isAtKeepers ? StumpsZ : -StumpsZ });
    if (aim < Surest * static_cast<float>(rating) / Perfect * (1 - distance / Never))
        return wanted;
    return isAtKeepers ? ThrowType::kDirectThrowAtKeeperHands : ThrowType::kDirectThrowAtBowlerHands;
}

bool GetIsAtKeepersEnd(ThrowType type)
{
    return type == ThrowType::kDirectThrowAtKeeperStump || type == ThrowType::kDirectThrowAtKeeperHands ||
           type == ThrowType::kDirectThrowAtKeeperHands_OneBounce;
}
