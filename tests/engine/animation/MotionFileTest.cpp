/*
 * Reads a motion from JSON, samples it into a clip and checks the keys, curve values and events
 * that come out. Reading and sampling add to one list of problems, which must stay empty until a
 * faulty track is put in.
 */
#include "engine/animation/MotionFile.h"
#include "engine/reflection/Json.h"

#include <gtest/gtest.h>

TEST(MotionFile, BecomesAClipThatEndsAtItsLastKey)
{
    MotionFile   file;
    TextProblems problems = ReadJson(R"({ "seconds": 0.31, "ease": "Linear",
        "tracks": [ { "path": "Panel", "scales": [[0, [0, 0, 1]], [0.31, [2, 2, 1]]], "turns": [[0, [0, 90, 0]]] } ],
        "curves": [ { "method": "SetAlpha", "values": [[0.155, 1], [0.31, 0]] } ],
        "events": [ { "at": 0.3, "method": "Show", "argument": "12" }, { "at": 0.1, "method": "Say", "argument": "12 runs" } ] })",
                                     file);
    const Clip   clip     = SampleMotion(file, "Popup", problems);
    ASSERT_TRUE(problems.empty()) << ToText(problems, "Popup");

    const std::vector<Vector3>& scales = clip.tracks[0].scales;
    // n keys make n − 1 steps, and these must add up to 0.31 s exactly, or the last key would be
    // missed.
    EXPECT_FLOAT_EQ(clip.secondsPerKey * static_cast<float>(scales.size() - 1), 0.31f);
    EXPECT_EQ(scales.back(), Vector3(2, 2, 1));
    EXPECT_LT(glm::distance(clip.tracks[0].rotations.back() * Forward, Right), 1e-5f);
    // Before its first key at 0.155 s the curve already holds that key's value.
    EXPECT_EQ(clip.curves[0].values.front(), 1);
    EXPECT_EQ(clip.curves[0].values.back(), 0);
    // The events come out sorted by time, and "12" becomes a number while "12 runs" stays text.
    EXPECT_EQ(clip.events[0].argument, MessageArgument("12 runs"));
    EXPECT_EQ(clip.events[1].argument, MessageArgument(12));

    // These keys run backwards in time, which counts as one problem.
    file.tracks[0].scales = { { 0.2f }, { 0.1f } };
    SampleMotion(file, "Popup", problems);
    EXPECT_EQ(problems.size(), 1u);
}
