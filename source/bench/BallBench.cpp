#include "engine/app/Engine.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"

#include <benchmark/benchmark.h>

namespace
{
// The ball rolls nearly to the rope.
void PredictPath(benchmark::State& state)
{
    BallPath path;
    for (auto _ : state)
    {
        path.Predict({ 0.2, 0.6, 8.2 }, { -20, 3, -12 });
        benchmark::DoNotOptimize(path.GetPoints().data());
    }
    state.SetLabel("1.2 ms");
}
BENCHMARK(PredictPath)->Name("path of a hit ball");

// A step of the engine in which only balls move.
void StepOfBalls(benchmark::State& state)
{
    Engine             engine({});
    std::vector<Ball*> balls;
    for (int i = 0; i < state.range(); ++i)
    {
        GameObject& object = GameObject::Create("Ball");
        object.Add<Body>().SetKinematic(true);
        object.Add<SphereCollider>().SetRadius(BallRadius);
        balls.push_back(&object.Add<Ball>());
    }
    int step = 0;
    for (auto _ : state)
    {
        if (step++ % 400 == 0)
            for (Ball* ball : balls)
            {
                ball->Activate(true, false);
                ball->OnCelebrationJumpAnim(Up);
            }
        engine.RunFrame(static_cast<double>(0.008f));
    }
    state.SetLabel("0.01 ms");
}
BENCHMARK(StepOfBalls)->Name("flying ball, a step")->Arg(1)->Arg(2);
}
