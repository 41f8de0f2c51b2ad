/*
 * Measures frames of one step each with 17 or 34 players whose bones all move, once without
 * colliders and once with colliders, a ground and a flying ball. Both benchmarks build their
 * players with MakePlayers and turn the bones with MoveBones before each frame. The difference
 * between their times shows roughly what the physics adds.
 */
#include "engine/app/Engine.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scenes/GameObject.h"

#include <benchmark/benchmark.h>

namespace
{
constexpr int    BonesInLimb = 5;
constexpr int    Limbs       = 5;
// Widened from float, so it is about 0.00800000038. A plain 0.008 is slightly less, and a step
// held as a float would not quite fit into it.
constexpr double StepSeconds = static_cast<double>(0.008f);

// Players whose every bone moves in every step; two bones of each limb may carry colliders.
std::vector<GameObject*> MakePlayers(int count, bool hasColliders)
{
    std::vector<GameObject*> bones;
    for (int player = 0; player < count; ++player)
    {
        GameObject& root = GameObject::Create("player");
        // Rows of five, 5 apart. The integer division comes first, so player 7 stands at x = 2, z
        // = 7 / 5 * 5 - 10 = -5.
        root.GetTransform().SetPosition({ player % 5, 0, player / 5 * 5 - 10 });
        for (int limb = 0; limb < Limbs; ++limb)
        {
            GameObject* parent = &root;
            for (int i = 0; i < BonesInLimb; ++i)
            {
                // Each bone becomes the parent of the next, so a limb is a chain and a turn of its
                // first bone moves all the others.
                parent = &GameObject::Create("bone", parent);
                parent->GetTransform().SetLocalPosition({ 0, 0.2f, 0 });
                bones.push_back(parent);
                // Bones 1 and 3 of a limb get past this: 17 players have 425 bones and 170
                // colliders.
                if (!hasColliders || i % 2 == 0)
                    continue;
                CapsuleCollider& collider = parent->Add<CapsuleCollider>();
                collider.SetTrigger(true);
                collider.SetRadius(0.08f);
                collider.SetHeight(0.3f);
            }
        }
    }
    return bones;
}

void MoveBones(const std::vector<GameObject*>& bones, int step)
{
    // Swings between -0.2 and 0.2 radians, once in about 126 steps. The bones of a chain turn
    // about the same axis, so the angles add up to 1 radian at the fifth bone.
    const Quaternion bend = glm::angleAxis(0.2f * std::sin(0.05f * static_cast<float>(step)), Right);
    for (GameObject* bone : bones)
        bone->GetTransform().SetLocalRotation(bend);
}

// The same without physics, for comparison: moving the bones, and computing their positions.
void StepWithBones(benchmark::State& state)
{
    Engine                         engine({});
    const std::vector<GameObject*> bones = MakePlayers(static_cast<int>(state.range(0)), false);
    int                            step  = 0;
    for (auto _ : state)
    {
        MoveBones(bones, ++step);
        engine.RunFrame(StepSeconds);
        for (const GameObject* bone : bones)
            benchmark::DoNotOptimize(bone->GetTransform().GetMatrix());
    }
}
BENCHMARK(StepWithBones)->Name("players with moving bones")->Arg(17)->Arg(34);

void StepWithBallAmongPlayers(benchmark::State& state)
{
    Engine                         engine({});
    const std::vector<GameObject*> bones = MakePlayers(static_cast<int>(state.range(0)), true);

    GameObject& ground = GameObject::Create("ground");
    ground.GetTransform().SetPosition({ 0, -1, 0 });
    ground.Add<BoxCollider>().SetSize({ 200, 2, 200 });

    GameObject& object = GameObject::Create("ball");
    Body&       ball   = object.Add<Body>();
    object.Add<SphereCollider>().SetRadius(0.05f);

    int step = 0;
    for (auto _ : state)
    {
        // Throws the ball anew every 100 steps, which are 0.8 s, so that it keeps flying among the
        // players however many iterations run.
        if (step % 100 == 0)
        {
            ball.Place({ 0, 1, 10 });
            ball.SetVelocity({ 0, 3, -40 });
        }
        MoveBones(bones, ++step);
        engine.RunFrame(StepSeconds);
    }
    state.SetLabel("0.1 ms");
}
BENCHMARK(StepWithBallAmongPlayers)->Name("players with moving colliders, and a ball")->Arg(17)->Arg(34);
}
