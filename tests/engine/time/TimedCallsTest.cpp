#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "tests/ExpectedError.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

#include <limits>

namespace
{
class Bell : public Component
{
public:
    void Ring() { steps.push_back(Clock::Get().GetStepNumber()); }
    void RingTwice()
    {
        Ring();
        if (steps.size() == 2)
            CancelCalls(&Bell::RingTwice);
    }

    std::vector<std::int64_t> steps;

private:
    REFLECTED(Bell);
};
}

REFLECT(Bell)
{
    METHOD(Ring);
    METHOD(RingTwice);
}

TEST(TimedCalls, AreCancelledByMethod)
{
    Engine engine({});
    Bell&  bell = GameObject::Create("Bell").Add<Bell>();
    bell.CallLater(&Bell::Ring, 0.5f);
    bell.CallLater("Ring", 0.7f);  // the same method by its reflected name
    bell.CallRepeatedly(&Bell::RingTwice, 0.08f, 0.08f);
    EXPECT_TRUE(bell.GetIsCallPending(&Bell::Ring));
    bell.CancelCalls(&Bell::Ring);
    EXPECT_FALSE(bell.GetIsCallPending(&Bell::Ring));
    RunSeconds(engine, 1);
    EXPECT_EQ(bell.steps, (std::vector<std::int64_t>{ 10, 20 }));  // and then it cancelled itself

    const ExpectedError endless("no finite number");
    const ExpectedError unknown("NoSuchMethod");
    bell.CallLater(&Bell::Ring, std::numeric_limits<float>::infinity());
    bell.CallLater("NoSuchMethod", 0);
    EXPECT_FALSE(bell.GetIsCallPending(&Bell::Ring));
}

TEST(TimedCalls, ComeAtTheSameStepAtAnyFrameRate)
{
    for (const int framesPerSecond : { 5, 30, 60, 144 })
    {
        SCOPED_TRACE(framesPerSecond);
        Engine engine({});
        Bell&  bell = GameObject::Create("Bell").Add<Bell>();
        Clock::Get().SetScale(0.4f);
        Clock::Get().SetStepSeconds(0.4f * 0.008f);
        bell.CallLater(&Bell::Ring, 2);
        RunSeconds(engine, 4.8, framesPerSecond);
        EXPECT_TRUE(bell.steps.empty());
        RunSeconds(engine, 0.4, framesPerSecond);
        EXPECT_EQ(bell.steps, std::vector<std::int64_t>{ 625 });
    }
}

TEST(TimedCalls, WithoutDelayComeInTheNextStepOrFrame)
{
    Engine engine({});
    Bell&  bell = GameObject::Create("Bell").Add<Bell>();
    bell.CallLater(&Bell::Ring, 0);
    EXPECT_TRUE(bell.steps.empty());
    engine.RunFrame(0.008);
    EXPECT_EQ(bell.steps.size(), 1u);

    Clock::Get().SetScale(0);
    bell.CallLater(&Bell::Ring, 0);
    bell.CallLater(&Bell::Ring, 0.1f);
    RunSeconds(engine, 1);
    EXPECT_EQ(bell.steps.size(), 2u);
}
