/*
 * Feeds queues of input events to InputState and collects what a reader sees after each Advance.
 * Events that would hide one another, such as a press and its release, are spread over several
 * moments; the rest may share one. Each test compares the whole list of moments, so a lost event
 * and a surplus moment both show.
 */
#include "engine/input/InputState.h"

#include <gtest/gtest.h>

using namespace InputEvents;

namespace
{
// What a player's code sees at each moment until nothing more happens.
template <class Read>
auto ReadMoments(std::deque<InputEvent> events, Read read, InputSettings settings = {})
{
    // One entry for each moment, of whatever type the reader returns.
    std::vector<decltype(read(InputState()))> moments;
    InputState                                state;
    while (!events.empty())
    {
        // Takes the events of one moment off the queue and leaves the rest. It must take at least
        // one, or this loop wouldn't end.
        state.Advance(events, settings);
        moments.push_back(read(state));
    }
    return moments;
}
}

// All of these arrived during one slow frame.
TEST(InputState, NothingIsLostInASlowFrame)
{
    const std::deque<InputEvent> swipe{ PointerDown{ 7, { 100, 100 } }, PointerMoved{ 7, { 150, 100 } },
                                        PointerUp{ 7, { 300, 100 } } };
    using Swipe = std::tuple<bool, bool, float>;
    // The press is seen where it happened, at 100; the move to 150 isn't seen by itself, as the
    // release at 300 shares its moment.
    EXPECT_EQ(ReadMoments(swipe,
                          [](const InputState& state) {
                              const Pointer& pointer = state.GetPointer();
                              return Swipe{ pointer.wentDown, pointer.wentUp, pointer.position.x };
                          }),
              (std::vector<Swipe>{ { true, false, 100 }, { false, true, 300 } }));

    const std::deque<InputEvent> twoTaps{ KeyChanged{ Key::A, true }, KeyChanged{ Key::A, false }, KeyChanged{ Key::A, true } };
    // The release gets a moment of its own between the presses; without it the second press
    // couldn't be seen.
    EXPECT_EQ(ReadMoments(twoTaps, [](const InputState& state) { return state.GetKey(Key::A).wentDown; }),
              (std::vector{ true, false, true }));

    const std::deque<InputEvent> typing{ TextTyped{ "a" }, TextTyped{ "b" }, KeyChanged{ Key::Backspace, true },
                                         TextTyped{ "c" } };
    using Typed = std::pair<std::string, bool>;
    // Letters in a row are joined, but Backspace stands alone, so a text field deletes the b
    // before it adds the c. isRepeated is already true for the first press.
    EXPECT_EQ(ReadMoments(typing,
                          [](const InputState& state) {
                              return Typed{ state.GetTypedText(), state.GetKey(Key::Backspace).isRepeated };
                          }),
              (std::vector<Typed>{ { "ab", false }, { "", true }, { "c", false } }));
}

TEST(InputState, WithoutMultiTouchOnlyTheFirstFingerCounts)
{
    const std::deque<InputEvent> twoFingers{ PointerDown{ 1, { 10, 10 } }, PointerDown{ 2, { 90, 90 } },
                                             PointerMoved{ 2, { 80, 80 } }, PointerUp{ 2, { 80, 80 } },
                                             PointerUp{ 1, { 10, 10 } } };
    const auto                   countFingers = [](const InputState& state) { return state.GetTouches().size(); };
    // A finger still counts in the moment it is lifted, so both moments have two.
    EXPECT_EQ(ReadMoments(twoFingers, countFingers), (std::vector<std::size_t>{ 2, 2 }));
    // The second finger's events change nothing, even though it is lifted while the first is still
    // down.
    EXPECT_EQ(ReadMoments(twoFingers, countFingers, { .isMultiTouch = false }), (std::vector<std::size_t>{ 1, 1 }));
}
