#include "engine/time/Scheduler.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Tweens.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

namespace
{
// Counts how often a routine came to its end, was cleaned up, or ran again.
struct Marks
{
    int resumed = 0;
    int cleaned = 0;
};

struct CleanUp
{
    Marks* marks;
    ~CleanUp() { ++marks->cleaned; }
};

Routine RunForEver(Marks* marks)
{
    const CleanUp cleanUp{ marks };
    while (true)
    {
        co_await NextPass();
        ++marks->resumed;
    }
}

Routine ResetTheBall(Marks* own, Marks* next, RoutineId* started)
{
    const CleanUp cleanUp{ own };
    co_await NextPass();
    for (const int layer : { 1, 2, 3, 7 })
        Scheduler::Get().StopLayer(layer);
    *started = Scheduler::Get().Start(RunForEver(next), { .segment = Segment::FixedStep, .layer = 1 });
    ++own->resumed;
    co_await NextPass();
    ++own->resumed;
}

Routine Set(bool* flag, Wait wait)
{
    co_await std::move(wait);
    *flag = true;
}

Routine StartTheClock()
{
    Clock::Get().SetScale(1);
    co_return;
}

Routine WriteInOrder(std::string* log, char own, Wait wait)
{
    co_await std::move(wait);
    *log += own;
}

Routine AwaitOthers(std::string* log)
{
    co_await WriteInOrder(log, 'b', NextPass());
    co_await For(Scheduler::Get().Start(WriteInOrder(log, 'c', Seconds(0))));
    *log += 'd';
}

class Alarm : public Component
{
public:
    void Ring() { ++rings; }
    int  rings = 0;

private:
    REFLECTED(Alarm);
};
}

REFLECT(Alarm)
{
    METHOD(Ring);
}

TEST(Scheduler, ARoutineThatStopsItsOwnLayerFinishesItsStep)
{
    Engine engine({});
    for (int i = 0; i < 1000; ++i)
    {
        Marks     reset, next;
        RoutineId started{};
        RoutineId resetting =
            Scheduler::Get().Start(ResetTheBall(&reset, &next, &started), { .segment = Segment::FixedStep, .layer = 1 });
        engine.RunFrame(0.024);
        ASSERT_EQ(reset.resumed, 1);
        ASSERT_EQ(reset.cleaned, 1);
        ASSERT_FALSE(Scheduler::Get().GetIsAlive(resetting));
        ASSERT_TRUE(Scheduler::Get().GetIsAlive(started));
        ASSERT_EQ(next.resumed, 2);  // not in the pass that started it
        Scheduler::Get().StopLayer(1);
        ASSERT_EQ(next.cleaned, 1);
    }
}

TEST(Scheduler, OneRoutineAwaitsAnother)
{
    Engine      engine({});
    std::string log;
    Scheduler::Get().Start(AwaitOthers(&log));
    Scheduler::Get().Start(WriteInOrder(&log, 'B', NextPass()));
    engine.RunFrame(0.016);
    EXPECT_EQ(log, "bB");
    engine.RunFrame(0.016);
    engine.RunFrame(0.016);
    EXPECT_EQ(log, "bBcd");
}

TEST(Scheduler, AtTimeScaleZeroOnlyRealTimeGoesOn)
{
    Engine engine({});
    Clock::Get().SetScale(0);
    bool  isRealOver = false, isGameOver = false;
    float alpha = 0;
    Scheduler::Get().Start(Set(&isRealOver, Seconds(9)), { .segment = Segment::RealTime });
    Scheduler::Get().Start(Set(&isGameOver, Seconds(9)));
    Tweens::Get().Start([&] { return alpha; }, 1.0f, 9, [&](float value) { alpha = value; });
    RunSeconds(engine, 10);
    EXPECT_EQ(Clock::Get().GetStepNumber(), 0);
    EXPECT_TRUE(isRealOver);
    EXPECT_FALSE(isGameOver);
    EXPECT_EQ(alpha, 1);

    // Its first step runs at once, or nothing would ever set the clock going again.
    Scheduler::Get().Start(StartTheClock(), { .segment = Segment::FixedStep });
    RunSeconds(engine, 10);
    EXPECT_EQ(Clock::Get().GetStepNumber(), 1250);
    EXPECT_TRUE(isGameOver);
}

TEST(Scheduler, HidingEndsWhatBelongsToTheObjectAndDestroyingEndsMore)
{
    struct Case
    {
        const char* name;
        bool        isDestroyed, doesCallCome, doesTweenMove;
    };
    const Case cases[] = {
        { "hidden for a second", false, true, true },
        { "destroyed", true, false, false },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        Engine      engine({});
        GameObject& object      = GameObject::Create("Button");
        Alarm&      alarm       = object.Add<Alarm>();
        bool        ofComponent = false, owned = false, ownerless = false, isTweenOver = false;
        alarm.CallLater("Ring", 0.5f);
        alarm.StartRoutine(Set(&ofComponent, Seconds(0.5f)));
        Scheduler::Get().Start(Set(&owned, Seconds(0.5f)), { .owner = &object });
        Scheduler::Get().Start(Set(&ownerless, Seconds(0.5f)));
        Tweens::Get().Start(
            { object.GetTransform(), &Transform::GetLocalPosition, &Transform::SetLocalPosition, Right, 0.5f, { .onEnd = [&] {
                  isTweenOver = true;
              } } });
        const Handle<Alarm> handle = &alarm;

        engine.RunFrame(0.016);
        if (c.isDestroyed)
            object.Destroy();
        else
            object.SetActive(false);
        RunSeconds(engine, 1);
        if (!c.isDestroyed)
        {
            object.SetActive(true);
            RunSeconds(engine, 1);
        }
        EXPECT_EQ(handle ? alarm.rings : 0, c.doesCallCome);
        EXPECT_EQ(isTweenOver, c.doesTweenMove);
        EXPECT_FALSE(ofComponent);
        EXPECT_FALSE(owned);
        EXPECT_TRUE(ownerless);
    }
}
