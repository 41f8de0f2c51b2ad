#include "match/fielding/FieldingBowler.h"

#include "core/util/MathUtilities.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

#include <array>

REFLECT(FieldingBowler)
{
    Base<FielderControllerBase>();
}

namespace
{
constexpr std::array Appeals{ "Appeal_v1_Bowler", "Appeal_v2_Bowler", "Appeal_v3_Bowler" };
constexpr std::array Celebrations{ "TriggerWicketCelebration_v1_Bowler", "TriggerWicketCelebration_v2_Bowler",
                                   "TriggerWicketCelebration_v3_Bowler", "TriggerWicketCelebration_v4_Bowler" };
}

const StumpsGuard::Movements& FieldingBowler::GetMovements() const
{
    static constexpr Movements Own{ "TriggerRun", "TriggerReadyForStumping", "TriggerStumping", "TriggerStumpingSettle",
                                    "TriggerStumpingAppeal" };
    return Own;
}

void FieldingBowler::PlayAppealAnimation()
{
    if (GetIsWicketBroken())
        return;  // he has appealed already
    StopTask();
    PlayTrigger("Trigger" + std::string(MathUtilities::getRandomFromList(GetRandomiser(), Appeals)));
    // Out of his follow-through he has his back to the umpire.
    if (!GetIsReadyForThrow() && !GetBallCaught())
        Begin(DoSmoothRotate(GetStumps() + Right * GetBody().GetPosition().x));
}

void FieldingBowler::PlayWicketCelebrationAnim(const GameObject*)
{
    StopTask();
    PlayTrigger(MathUtilities::getRandomFromList(GetRandomiser(), Celebrations));
}
