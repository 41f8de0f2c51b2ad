#include "engine/time/Clock.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <thread>

namespace
{
// Changes the clock in its third step.
class Meddler : public Component
{
    REFLECTED(Meddler);

public:
    int                         steps = 0;
    std::function<void(Clock&)> meddle;

protected:
    void OnStep() override
    {
        if (++steps == 3)
            meddle(Clock::Get());
    }
};
}

REFLECT(Meddler)
{}

TEST(Clock, ASlowFrameGetsAllItsSteps)
{
    struct Case
    {
        const char*                 name;
        double                      frameSeconds;
        std::function<void(Clock&)> meddle;
        int                         steps;
    };
    const Case cases[] = {
        { "none is dropped", 0.2, [](Clock&) {}, 25 },
        { "game time falls behind", 9, [](Clock&) {}, 31 },
        { "time stops in the third", 0.2, [](Clock& clock) { clock.SetScale(0); }, 3 },
        { "half as fast from the fourth on", 0.2, [](Clock& clock) { clock.SetScale(0.5f); }, 14 },
        { "as many in slow motion", 0.2, [](Clock& clock) { clock.SetScale(0.25f), clock.SetStepSeconds(0.002f); }, 25 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        Engine   engine({});
        Meddler& meddler = GameObject::Create("Meddler").Add<Meddler>();
        meddler.meddle   = c.meddle;
        engine.RunFrame(c.frameSeconds);
        EXPECT_EQ(meddler.steps, c.steps);
    }
}

TEST(Clock, AStepKeepsItsLengthToItsEnd)
{
    Engine engine({});
    GameObject::Create("Meddler").Add<Meddler>().meddle = [](Clock& clock) {
        clock.SetStepSeconds(0.002f);
        EXPECT_EQ(clock.GetStepSeconds(), 0.008f);
        EXPECT_EQ(clock.GetFrameSeconds(), 0.008f);
    };
    engine.RunFrame(0.026);
    EXPECT_NEAR(Clock::Get().GetGameSeconds(), 3 * 0.008 + 0.002, 1e-6);
}

TEST(Clock, KnowsThePlayersOwnTime)
{
    const char* const before = std::getenv("TZ");
    setenv("TZ", "IST-5:30", 1);
    tzset();
    Engine             engine({});
    const std::int64_t ahead = Clock::Get().GetLocalTicks() - Clock::Get().GetUtcTicks();
    EXPECT_NEAR(static_cast<double>(ahead) / 1e7, 5.5 * 3600, 1);
    before ? setenv("TZ", before, 1) : unsetenv("TZ");
    tzset();
}

TEST(Clock, StandsStillWhileASceneLoads)
{
    Engine engine({});
    Scenes::Get().Register("Large", [] { std::this_thread::sleep_for(std::chrono::milliseconds(400)); });
    Scenes::Get().Load("Large");
    engine.RunFrame();
    engine.RunFrame();
    EXPECT_LT(Clock::Get().GetRealSeconds(), 0.3);
}
