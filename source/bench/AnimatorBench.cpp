#include "engine/animation/Animator.h"
#include "engine/app/Engine.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

#include <benchmark/benchmark.h>

namespace
{
constexpr int BonesOfOneActor = 44;

// A chain of limbs, all of which turn.
std::shared_ptr<AnimatorController> MakeController(GameObject& actor)
{
    const auto  clip = std::make_shared<Clip>(Clip{ .seconds = 1, .isLooping = true });
    GameObject* bone = &actor;
    std::string path;
    for (int i = 0; i < BonesOfOneActor; ++i)
    {
        const std::string name = "Bone" + std::to_string(i);
        if (i % 6 == 0)
        {
            bone = &actor;
            path.clear();
        }
        bone = &GameObject::Create(name, bone);
        path += path.empty() ? name : "/" + name;
        ClipTrack& track = clip->tracks.emplace_back(ClipTrack{ .path = path });
        for (int key = 0; key <= 30; ++key)
            track.rotations.push_back(glm::angleAxis(static_cast<float>(key) / 30, Up));
    }

    AnimatorFile file;
    TextProblems problems;
    file.states.push_back({ .name = "Run", .clip = "Run" });
    return std::make_shared<AnimatorController>(file, [&](std::string_view) { return clip; }, problems);
}

void StepWithActors(benchmark::State& state)
{
    Engine engine({});
    for (int i = 0; i < state.range(); ++i)
    {
        GameObject& actor = GameObject::Create("Actor");
        actor.Add<Animator>().SetController(MakeController(actor));
    }
    const double step = Clock::Get().GetStepSeconds();
    for (auto _ : state)
        engine.RunFrame(step);
    state.SetLabel("0.05 ms");
}
BENCHMARK(StepWithActors)->Name("animated actors")->Arg(17)->Arg(34);
}
