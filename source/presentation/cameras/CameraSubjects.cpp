/*
 * Answers the cameras' questions about who is where in the match. The functions look everything up
 * anew through GamePlayController and store nothing, so a result holds for the moment of the call.
 * A missing match or actor passes through the small helpers as null, and the functions that return
 * places then leave those out. Coordinates are those of the pitch: the sign of x is the side, and
 * the sign of z tells which wicket.
 */
#include "presentation/cameras/CameraSubjects.h"

#include "engine/animation/Animator.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/ball/BallContact.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/cast/BatRenderersRef.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/ReplayData.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/stadium/NPCController.h"

namespace
{
// Takes the getter as a member pointer, so that one null check at the caller covers both a missing
// match and a missing actor.
template <class Actor>
Actor* FindActor(Actor* (GamePlayController::*get)() const)
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? (play->*get)() : nullptr;
}

GameObject* GetObjectOf(const Component* component)
{
    return component ? &component->GetGameObject() : nullptr;
}

// The object that owns the body, which need not be the one that carries the controller.
GameObject* GetBodyOf(const FielderControllerBase* player)
{
    return player ? &player->GetBody().GetOwner() : nullptr;
}

GameObject* FindNonStriker()
{
    const BatsmanController* batsmen = FindActor(&GamePlayController::GetBatsmanController);
    return batsmen ? batsmen->GetOnNonStrikeBatsmanGameobject() : nullptr;
}

GameObject* FindUmpire(UmpireType type)
{
    const UmpireController* umpires = FindActor(&GamePlayController::GetUmpireController);
    return umpires ? umpires->GetUmpireObject(type) : nullptr;
}

// An x of 0 and a missing object both count as the positive side.
float GetSideOf(const GameObject* object)
{
    return object && object->GetTransform().GetPosition().x < 0 ? -1 : 1;
}

// To which side the ball will be hit: known only in a replay.
float GetSideOfShot()
{
    // Without a recorded contact the result is 0. Otherwise it is a speed and not 1 or -1, so only
    // its sign is of use.
    const GamePlayController* play    = GamePlayController::Instance();
    const BallContact*        contact = play ? play->GetRecorder().GetRecord().Find<BallContact>() : nullptr;
    return contact ? contact->velocity.x : 0;
}
}

GameObject* FindCameraSubject(CameraSubject subject)
{
    const BatsmanController* batsmen = FindActor(&GamePlayController::GetBatsmanController);
    switch (subject)
    {
    case CameraSubject::Nobody: break;
    case CameraSubject::Ball: return GetObjectOf(FindActor(&GamePlayController::GetBallController));
    case CameraSubject::Bowler: return GetObjectOf(FindActor(&GamePlayController::GetBowlerController));
    case CameraSubject::Striker: return batsmen ? batsmen->GetOnStrikeBatsmanGameobject() : nullptr;
    case CameraSubject::StrikersStumps: return GetObjectOf(FindActor(&GamePlayController::GetStumpAtBatsman));
    }
    return nullptr;
}

// The bowler's rig is found by the name of its node, so renaming the node in the model loses the
// camera. The striker's comes from a reference on his parts. Another wearer gives null.
GameObject* FindCameraRig(CameraWearer wearer)
{
    if (wearer == CameraWearer::Bowler)
    {
        const GameObject* bowler = FindCameraSubject(CameraSubject::Bowler);
        return bowler ? bowler->FindBelow("GoPRo_rig") : nullptr;
    }
    const GameObject*      striker = FindCameraSubject(CameraSubject::Striker);
    const BatRenderersRef* parts   = striker ? striker->GetBelow<BatRenderersRef>(true) : nullptr;
    return parts && wearer == CameraWearer::Striker ? parts->goProcamRig.Get() : nullptr;
}

GameObject* FindBallTaker()
{
    const FieldingManager* fielders = FindActor(&GamePlayController::GetFieldingManager);
    return fielders ? GetBodyOf(fielders->GetTaker()) : nullptr;
}

GameObject* FindChaser()
{
    const FieldingManager* manager = FindActor(&GamePlayController::GetFieldingManager);
    const Ball*            ball    = FindActor(&GamePlayController::GetBallController);
    // A fielder who takes the ball rules out a chaser, and so does a path that doesn't count
    // exactly 4 runs.
    if (!manager || !ball || manager->GetTaker() || ball->GetPath().GetBoundaryRuns() != 4)
        return nullptr;
    const std::vector<FielderController*> fielders = manager->GetFielders();
    // Dereferenced without a check of its own: it relies on the test for 4 runs above.
    const Vector3                         rope     = ball->GetPath().GetBoundaryCrossing()->pos;
    // Nearest to the place where the ball crosses the rope, not to the ball itself. Without
    // fielders this is end(), which gives null below.
    const auto                            nearest  = std::ranges::min_element(
        fielders, {}, [&](const FielderController* fielder) { return glm::distance(fielder->GetBody().GetPosition(), rope); });
    return nearest != fielders.end() ? GetBodyOf(*nearest) : nullptr;
}

// Checked first, because the keeper and the bowler keep the ball once they have caught it.
GameObject* FindBallHolder()
{
    // Asks the guard at the keeper's end first, then the one at the bowler's end. If neither has
    // caught the ball, the player who goes for it counts as the holder.
    const FieldingManager* fielders = FindActor(&GamePlayController::GetFieldingManager);
    for (const bool isAtKeepersEnd : { true, false })
        if (const StumpsGuard* guard = fielders ? fielders->GetGuard(isAtKeepersEnd) : nullptr; guard && guard->GetBallCaught())
            return GetBodyOf(guard);
    return FindBallTaker();
}

GameObject* FindRunnerInDanger()
{
    const BatsmanController* batsmen = FindActor(&GamePlayController::GetBatsmanController);
    return batsmen && batsmen->IsBatsmanRunning() ? batsmen->GetRunnerInDanger() : nullptr;
}

GameObject* FindStumpsGuard(bool isAtKeepersEnd)
{
    const FieldingManager* fielders = FindActor(&GamePlayController::GetFieldingManager);
    return fielders ? GetBodyOf(fielders->GetGuard(isAtKeepersEnd)) : nullptr;
}

// Callers should use only the sign, because AwayFromShot returns a speed: a shot with x velocity
// 12 gives -12. AsPlaced gives 0, which stands for no side. For OffSide, a right-handed striker
// gives -1 and a left-handed one 1. A missing actor still gives a side, for example -1 without a
// bowler.
float GetSideX(CameraSide side)
{
    const BowlerController*  bowler  = FindActor(&GamePlayController::GetBowlerController);
    const BatsmanController* batsmen = FindActor(&GamePlayController::GetBatsmanController);
    switch (side)
    {
    case CameraSide::AsPlaced: break;
    case CameraSide::BowlersSide: return bowler && GetIsRightOfStumps(bowler->GetBowlerArmAndSide()) ? 1 : -1;
    case CameraSide::OffSide:
        return batsmen && batsmen->GetBatsmanOnStrikeHandType() != Defines::BatsmanHand::kRightHand ? 1 : -1;
    case CameraSide::AwayFromNonStriker: return -GetSideOf(FindNonStriker());
    case CameraSide::BallsSide: return GetSideOf(FindCameraSubject(CameraSubject::Ball));
    case CameraSide::AwayFromShot: return -GetSideOfShot();
    }
    return 0;
}

// May contain empty handles for people who weren't found, so callers have to check each one. A
// guard who is also among the fielders is listed twice.
std::vector<Handle<GameObject>> FindPeopleOtherThan(const GameObject* subject)
{
    std::vector<Handle<GameObject>> people{
        FindCameraSubject(CameraSubject::Striker), FindNonStriker(),      FindUmpire(UmpireType::kBowlingEnd),
        FindUmpire(UmpireType::kSquareLeg),        FindStumpsGuard(true), FindStumpsGuard(false)
    };
    if (const FieldingManager* fielders = FindActor(&GamePlayController::GetFieldingManager))
        for (const FielderController* fielder : fielders->GetFielders())
            people.emplace_back(GetBodyOf(fielder));
    // Compares objects, so a null subject removes the empty handles instead.
    std::erase_if(people, [&](const Handle<GameObject>& person) { return person.Get() == subject; });
    return people;
}

// Starts 4 metres from the given stumps and goes towards the other wicket, at each batsman's
// present x. With stumpsZ at 10 the places have z 6, 4.5, 3 and so on; with -10 they have -6,
// -4.5, -3. A missing batsman adds none.
std::vector<Vector3> GetRunnersWays(float stumpsZ)
{
    constexpr float Apart = 1.5f, AtTheWicket = 4;  // metres; a runner who is farther away belongs in the picture

    std::vector<Vector3> places;
    for (const GameObject* batsman : { FindCameraSubject(CameraSubject::Striker), FindNonStriker() })
        for (float away = AtTheWicket; batsman && away < 2 * StumpsZ; away += Apart)
            places.emplace_back(batsman->GetTransform().GetPosition().x, 0, stumpsZ - std::copysign(away, stumpsZ));
    return places;
}

std::vector<Vector3> GetSupportersWays()
{
    constexpr float Apart = 1.5f, ComesToRest = 6.5f;  // metres; of two clips the longer one

    const FieldingManager* manager = FindActor(&GamePlayController::GetFieldingManager);
    // Instance() needs no check here, because a manager was found through it.
    const ChasePlan*     plan = manager ? GamePlayController::Instance()->GetRecorder().GetRecord().Find<ChasePlan>() : nullptr;
    std::vector<Vector3> places;
    if (!plan)
        return places;
    const std::vector<FielderController*> fielders = manager->GetFielders();
    // Skips supporters who are leaving, and indices beyond the present list of fielders.
    for (const ChasePlan::Support& support : plan->supports)
        if (support.player < fielders.size() && !support.isLeaving)
        {
            const Vector3 from = fielders[support.player]->GetBody().GetPosition();
            // The run ends short of the place by stopsWithin, but the fielder needs some metres
            // more to come to rest. With 20 metres to the place and a stopsWithin of 8, the way is
            // 18.5 metres.
            const float   way  = glm::distance(from, support.place) - support.stopsWithin + ComesToRest;
            // Goes one step beyond the way and cuts it off, so that the last place is where he
            // rests: for 18.5 metres the steps are 1.5, 3 and so on to 18, then 18.5.
            for (float run = Apart; run < way + Apart; run += Apart)
                places.push_back(MoveTowards(from, support.place, std::min(run, way)));
        }
    return places;
}

// Gives no places without an umpire, his present one while he stands, and five while he walks, the
// first being where he is now.
std::vector<Vector3> GetUmpiresWay()
{
    constexpr Vector3 Walk{ 5.3f, 0, 2.87f };  // of his clip "WalkAndTurn"
    constexpr int     Steps = 4;

    const UmpireController* umpires  = FindActor(&GamePlayController::GetUmpireController);
    const GameObject*       umpire   = FindUmpire(UmpireType::kBowlingEnd);
    const Animator*         animator = umpires ? umpires->GetUmpireAnimator(UmpireType::kBowlingEnd) : nullptr;
    if (!umpire)
        return {};
    if (!animator || !animator->GetIsBlendingInto("WalkAndTurn"))
        return { umpire->GetTransform().GetPosition() };
    // The mirrored clip walks to the other side, so only x changes its sign.
    const float          side = animator->GetBool("MirrorAnimation") ? -1.0f : 1.0f;
    std::vector<Vector3> places;
    // Spreads the places over the part of the walk that is still to come. At state part 0.6, 0.4
    // of the walk is left, so the last place is 2.12 metres away in x and the middle one 1.06.
    for (int step = 0; step <= Steps; ++step)
        places.push_back(umpire->GetTransform().GetPosition() +
                         Walk * Vector3(side, 1, 1) * (static_cast<float>(step) / Steps * (1 - animator->GetStatePart())));
    return places;
}

// Changes only the people named by `who`, and nothing here restores them: the caller has to call
// again with false for the same `who`.
void SetSeenThrough(SeenThrough who, bool isSeenThrough)
{
    if (auto* batsmen = FindActor(&GamePlayController::GetBatsmanController); batsmen && who == SeenThrough::Striker)
        batsmen->setMaterialsForOnStrikeBatsman(isSeenThrough, SeeThrough::UsualAlpha);
    if (auto* keeper = FindActor(&GamePlayController::GetKeeperController); keeper && who == SeenThrough::Keeper)
        keeper->SetMaterialsForKeeper(isSeenThrough);
    if (auto* umpires = FindActor(&GamePlayController::GetUmpireController); umpires && who == SeenThrough::Umpire)
        umpires->setBowlerEndUmpireTransperant(isSeenThrough);
    // Stewards are hidden altogether instead of being made transparent.
    if (who == SeenThrough::Stewards)
        for (const NPCController* steward : GameObject::FindAll<NPCController>())
            steward->Show(!isSeenThrough);
}
