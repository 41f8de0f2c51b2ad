/*
 * Feeds made-up input events into the engine and checks what a game reads from them. Each test
 * makes its own Engine first, queues events with Input::Add and then calls RunFrame, after which
 * the pointer, the axes and the last device can be read. Frames have a length given by the test,
 * so fixed steps and frames can be set against each other: a frame may hold many steps, or none.
 */
#include "engine/input/Input.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

#include <gtest/gtest.h>

using namespace InputEvents;

namespace
{
// Play reads its swings in the fixed step.
class Swinger : public Component
{
    REFLECTED(Swinger);

public:
    int swings = 0;

protected:
    // wentDown counts as 1 or 0, so a press that is still shown in a second step would add a
    // second swing.
    void OnStep() override { swings += Input::Get().GetPointer().wentDown; }
};

// Both events wait for the same frame. The finger is up again before a step runs, so the press
// must be kept as an event of its own and not read from the finger's state.
void Tap()
{
    Input::Get().Add(PointerDown{});
    Input::Get().Add(PointerUp{});
}
}

REFLECT(Swinger)
{}

TEST(Input, EveryTapIsOneSwingAtAnyFrameRate)
{
    // At 5 frames a second, one frame of 0.2 s carries the whole tap and many steps. At 400 a
    // frame lasts 2.5 ms, and the tap has to wait until a step comes.
    for (const double framesPerSecond : { 5.0, 30.0, 60.0, 400.0 })
    {
        SCOPED_TRACE(framesPerSecond);
        Engine   engine{ {} };
        Swinger& swinger = GameObject::Create("Batsman").Add<Swinger>();
        for (int tap = 0; tap < 5; ++tap)
        {
            Tap();
            for (double seconds = 0; seconds < 0.2; seconds += 1 / framesPerSecond)
                engine.RunFrame(1 / framesPerSecond);
        }
        EXPECT_EQ(swinger.swings, 5);
    }
}

TEST(Input, TapsInThePauseMenuSwingNoBat)
{
    Engine   engine{ {} };
    Swinger& swinger = GameObject::Create("Batsman").Add<Swinger>();

    // With a scale of 0 frames go on but steps don't. The first frame shows the press to the menu,
    // the second one lets it pass.
    Clock::Get().SetScale(0);
    Tap();
    engine.RunFrame(0.02);
    EXPECT_TRUE(Input::Get().GetPointer().wentDown);
    engine.RunFrame(0.02);

    Clock::Get().SetScale(1);
    // Ten frames are 0.2 s of running time, enough for steps that would find a press left over
    // from the pause.
    for (int frame = 0; frame < 10; ++frame)
        engine.RunFrame(0.02);
    EXPECT_EQ(swinger.swings, 0);
}

// Otherwise the help turns to keys that a phone doesn't have.
TEST(Input, TheBackKeyDoesntMeanAKeyboard)
{
    Engine engine{ {} };
    // The tap makes the pointer the last device, which Escape must then leave as it is.
    Tap();
    engine.RunFrame(0.02);
    Input::Get().Add(KeyChanged{ Key::Escape, true });
    engine.RunFrame(0.02);
    EXPECT_TRUE(Input::Get().GetBackWentDown());
    EXPECT_EQ(Input::Get().GetLastDevice(), InputDevice::Pointer);

    Input::Get().Add(KeyChanged{ Key::Left, true });
    engine.RunFrame(0.02);
    EXPECT_EQ(Input::Get().GetLastDevice(), InputDevice::Keyboard);
}

// The left thumb still rests on the stick when the right one has confirmed the place, and now chooses the delivery. Later it holds
// the phone again.
TEST(Input, AThumbThatRestsDoesntBlockAPageOfOneFinger)
{
    Engine engine{ {} };
    Input& input = Input::Get();
    input.Add(PointerDown{ .pointer = 1, .position = { 100, 100 } });
    engine.RunFrame(0.02);
    // Finger 1 is still down here and gets no PointerUp in the whole test.
    input.SetMultiTouch(false);
    engine.RunFrame(0.02);
    engine.RunFrame(0.02);

    input.Add(PointerDown{ .pointer = 2, .position = { 500, 100 } });
    engine.RunFrame(0.02);
    EXPECT_TRUE(input.GetPointer().wentDown);
    EXPECT_EQ(input.GetPointer().position, Vector2(500, 100));

    input.Add(PointerUp{ .pointer = 2, .position = { 500, 100 } });
    engine.RunFrame(0.02);
    input.Add(PointerDown{ .pointer = 3, .position = { 100, 100 } });
    // Finger 3 rests for 50 * 0.02 = 1 s before finger 4 comes down, which must still count as a
    // new press.
    for (int frame = 0; frame < 50; ++frame)
        engine.RunFrame(0.02);
    input.Add(PointerDown{ .pointer = 4, .position = { 700, 100 } });
    engine.RunFrame(0.02);
    engine.RunFrame(0.02);
    EXPECT_TRUE(input.GetPointer().wentDown);
    EXPECT_EQ(input.GetPointer().position, Vector2(700, 100));
}

// Otherwise it moves the bowler's marker and the swing, also while he plays with the mouse.
TEST(Input, AWornStickAtRestSteersNothing)
{
    Engine     engine{ {} };
    const auto push = [&engine](Vector2 stick) {
        Input::Get().Add(PadAxisMoved{ PadAxis::LeftX, stick.x });
        Input::Get().Add(PadAxisMoved{ PadAxis::LeftY, stick.y });
        engine.RunFrame(0.02);
        return Vector2(Input::Get().GetAxis("Horizontal"), Input::Get().GetAxis("Vertical"));
    };
    // Both parts of 0.2 give a stick 0.28 from its middle, which counts as rest. Beside 0.9 the
    // same -0.2 comes through unchanged, so the dead zone belongs to the whole stick and not to
    // each axis.
    EXPECT_EQ(push({ 0.2f, -0.2f }), Vector2(0, 0));
    EXPECT_EQ(push({ 0.9f, -0.2f }), Vector2(0.9f, -0.2f));
}
