#include "match/fielding/ReturnChoice.h"

#include "core/util/MathUtilities.h"
#include "match/ball/Stumps.h"
#include "match/fielding/Gathering.h"

#include <array>

bool GetIsHeld(const Gathering& gathering, int rating, float luck)
{
    constexpr float Perfect = 110;
    constexpr float Sitter = 0.12f, Diving = 0.3f, OneHanded = 0.1f, Hurried = 0.2f;
    constexpr float SecondsToJudge = 0.6f;

    const float dropped = Sitter + (gathering.take.GetIsDive() ? Diving : 0) +
                          (gathering.take.hand == HandType::kBoth ? 0 : OneHanded) +
                          (gathering.takeTime < SecondsToJudge ? Hurried : 0);
    return luck >= dropped * 2 * (1 - static_cast<float>(rating) / Perfect);
}

bool GetIsThrown(Vector3 place, bool areRunning, bool isOnline, float luck)
{
    constexpr float Far = 40, Near = 16;  // metres: the first from the middle, the second from the keeper
    constexpr float KeptShare = 0.51f;

    if (areRunning || glm::length(place) >= Far)
        return true;
    return !isOnline && MathUtilities::GetDistanceExcludingYAxis(place, { 0, 0, StumpsZ }) >= Near && luck >= KeptShare;
}

ThrowAction ChooseThrowAction(Vector3 place, float luck)
{
    constexpr float      DeepFrom  = 60.825f;  // metres from the middle: three quarters of the way to the rope
    constexpr float      DeepSpeed = 1.5f, NearSpeed = 1.2f;
    constexpr std::array Deep{ ThrowAction{ "TriggerThrowInnerCircle", DeepSpeed, false },
                               ThrowAction{ "TriggerThrow", DeepSpeed, false },
                               ThrowAction{ "TriggerThrowFromBoundary", DeepSpeed },
                               ThrowAction{ "TriggerSideThrow", DeepSpeed } };
    constexpr std::array Near{ ThrowAction{ "TriggerThrowInnerCircle", NearSpeed },
                               ThrowAction{ "TriggerThrowFromInnerCircle", NearSpeed },
                               ThrowAction{ "TriggerSideThrow", NearSpeed } };

    return glm::length(place) > DeepFrom ? MathUtilities::getRandomFromList(luck, Deep)
                                         : MathUtilities::getRandomFromList(luck, Near);
}

bool GetIsAtKeepersEnd(ThrowType type)
{
    return type == ThrowType::kDirectThrowAtKeeperStump || type == ThrowType::kDirectThrowAtKeeperHands ||
           type == ThrowType::kDirectThrowAtKeeperHands_OneBounce;
}
