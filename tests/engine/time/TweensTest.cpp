#include "engine/time/Tweens.h"
#include "engine/scenes/GameObject.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

namespace
{
Tween MoveTo(float& value, float goal, float seconds, TweenOptions options = {})
{
    options.ease = Ease::Linear;
    return Tween([&value] { return value; }, goal, seconds, [&value](float now) { value = now; }, std::move(options));
}
}

TEST(Tweens, AnInstantOneEndsOnceAndTheNextStartsFromItsValue)
{
    Engine    engine({});
    float     place = 0, other = 0;
    int       ends        = 0;
    const int otherScreen = 0;
    Tweens::Get().Start(MoveTo(place, 5, 0.00001f, { .onEnd = [&] { ++ends; } }));
    Tweens::Get().Start(MoveTo(place, 15, 1));
    Tweens::Get().Start(MoveTo(other, 1, 1, { .group = &otherScreen }));
    EXPECT_EQ(ends, 0);
    Tweens::Get().StopGroup(&otherScreen);

    engine.RunFrame(0.5);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(place, 10);
    engine.RunFrame(0.5);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(place, 15);
    EXPECT_EQ(other, 0);
}

TEST(Tweens, LoopsAndEndsAreExact)
{
    using Loop = TweenOptions::Loop;
    struct Case
    {
        const char* name;
        Loop        loop;
        int         loops;
        float       afterOneAndAHalf, atTheEnd;
    };
    const Case cases[] = {
        { "again from the start", Loop::Restart, 2, 5, 10 },
        { "there and back", Loop::BackAndForth, 2, 5, 0 },
        { "there, back and there", Loop::BackAndForth, 3, 5, 10 },
        { "ever further", Loop::Add, 2, 15, 20 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        Engine engine({});
        float  value = 0;
        int    ends  = 0;
        Tweens::Get().Start(MoveTo(value, 10, 1, { .loops = c.loops, .loop = c.loop, .onEnd = [&] { ++ends; } }));
        engine.RunFrame(1.5);
        EXPECT_FLOAT_EQ(value, c.afterOneAndAHalf);
        engine.RunFrame(1.7);
        EXPECT_FLOAT_EQ(value, c.atTheEnd);
        EXPECT_EQ(ends, 1);
    }
}

TEST(Tweens, ASequencePlaysInOrderAlsoOverASlowFrame)
{
    struct Case
    {
        const char*        name;
        TweenOptions::Loop loop;
        double             frameSeconds;
        const char*        calls;
        float              end;
    };
    const Case cases[] = {
        { "twice", TweenOptions::Loop::Restart, 0.1, "ababe", 20 },
        { "twice in one frame", TweenOptions::Loop::Restart, 9, "ababe", 20 },
        { "there and back", TweenOptions::Loop::BackAndForth, 0.1, "abe", 0 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        Engine        engine({});
        float         value = 0, beside = 0;
        std::string   calls;
        TweenSequence sequence;
        sequence.Append(MoveTo(value, 10, 1)).Join(MoveTo(beside, 1, 0.5f)).AppendCall([&] { calls += 'a'; });
        sequence.AppendPause(1).Append(MoveTo(value, 20, 1)).AppendCall([&] { calls += 'b'; });
        Tweens::Get().Start(sequence.ToTween({ .loops = 2, .loop = c.loop, .onEnd = [&] { calls += 'e'; } }));
        for (double seconds = 0; seconds < 8; seconds += c.frameSeconds)
            engine.RunFrame(c.frameSeconds);
        EXPECT_EQ(calls, c.calls);
        EXPECT_FLOAT_EQ(value, c.end);
    }
}

TEST(Tweens, WhatHasGoneIsMovedNoMoreAlsoInASequence)
{
    Engine        engine({});
    float         beside = 0;
    int           ends   = 0;
    GameObject&   card   = GameObject::Create("Card");
    TweenSequence sequence;
    sequence.Append(
        { card.GetTransform(), &Transform::GetLocalPosition, &Transform::SetLocalPosition, Right, 1, { .onEnd = [&] {
              ++ends;
          } } });
    sequence.Join(MoveTo(beside, 1, 1));
    Tweens::Get().Start(sequence.ToTween());
    engine.RunFrame(0.5);
    card.Destroy();
    RunSeconds(engine, 1);
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(beside, 1);
}

TEST(Tweens, ACurveMayGoTooFarFirst)
{
    Engine engine({});
    float  value = 0;
    Tweens::Get().Start(MoveTo(value, 10, 1, { .curve = { { 0, 0 }, { 0.45f, 1.3f }, { 1, 1 } } }));
    engine.RunFrame(0.45);
    EXPECT_NEAR(value, 13, 0.01f);
    engine.RunFrame(0.55);
    EXPECT_EQ(value, 10);
}
