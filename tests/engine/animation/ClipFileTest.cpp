/*
 * Writes a small clip to bytes and reads it back, first unharmed and then thousands of times with
 * random damage. MakeClip feeds both tests with a moving track, a still one, a curve, and events
 * that carry a number, a text or nothing. Movement is compared within tolerances, because keys may
 * lose a little precision on the way.
 */
#include "engine/animation/ClipFile.h"
#include "engine/Random.h"

#include <gtest/gtest.h>

namespace
{
Clip MakeClip()
{
    Random random(7);
    Clip   clip{ .name = "Drive", .seconds = 1, .isLooping = true };
    clip.tracks.push_back({ .path = "Root_J/Spine_J" });
    // 31 copies of one position, so that the reader can be seen to give back a single key.
    clip.tracks.push_back({ .path = "Root_J", .positions = { 31, Vector3(1, 2, 3) } });
    for (int i = 0; i < 31; ++i)
    {
        clip.tracks[0].positions.push_back(random.OnUnitSphere() * 2.0f);
        clip.tracks[0].rotations.push_back(glm::angleAxis(random.Float(-Pi, Pi), random.OnUnitSphere()));
    }
    clip.curves.push_back({ "", "SetAlpha", { 0, 1 } });
    clip.events = { { 0.2f, "OnAnimationFinishedWithParam", 3 },
                    { 0.5f, "PlaySFXParent", "Bat,1,1,1" },
                    { 1, "OnAnimationFinished" } };
    return clip;
}
}

TEST(ClipFile, KeepsTheMovement)
{
    const Clip                clip = MakeClip();
    const std::optional<Clip> read = ReadClip(WriteClip(clip));
    ASSERT_TRUE(read);
    EXPECT_EQ(read->name, clip.name);
    EXPECT_EQ(read->isLooping, true);
    EXPECT_EQ(read->curves[0].values, clip.curves[0].values);
    EXPECT_EQ(read->events[1].argument, clip.events[1].argument);
    EXPECT_EQ(read->tracks[1].positions, std::vector{ Vector3(1, 2, 3) });  // held still: one key
    for (std::size_t i = 0; i < 31; ++i)
    {
        EXPECT_LT(glm::distance(read->tracks[0].positions[i], clip.tracks[0].positions[i]), 1e-4f);
        // A quaternion and its negative are the same rotation, hence the absolute value. The bound
        // allows an error of about 0.05 degrees.
        EXPECT_GT(std::abs(glm::dot(read->tracks[0].rotations[i], clip.tracks[0].rotations[i])), 1 - 1e-7f);
    }
}

TEST(ClipFile, DamagedBytesAreRefusedOrPlayable)
{
    const Bytes good = WriteClip(MakeClip());
    Random      random;
    for (int i = 0; i < 5000; ++i)
    {
        Bytes bad = good;
        // The first eight bytes are never altered here, so the changes fall on what follows them.
        for (int changes = random.Int(1, 4); changes > 0; --changes)
            bad[static_cast<std::size_t>(random.Int(8, static_cast<int>(bad.size())))] =
                static_cast<std::byte>(random.Int(0, 256));
        // About half of the rounds also cut the end off, possibly down to nothing.
        bad.resize(static_cast<std::size_t>(random.Int(0, 2) == 0 ? random.Int(0, static_cast<int>(bad.size()))
                                                                  : static_cast<int>(bad.size())));
        const std::optional<Clip> clip = ReadClip(bad);
        // Refusal is a good answer; only a clip that is accepted has to be playable.
        if (!clip)
            continue;
        ASSERT_GT(clip->secondsPerKey, 0);
        for (const ClipTrack& track : clip->tracks)
            for (const Quaternion& rotation : track.rotations)
                ASSERT_NEAR(glm::length(rotation), 1, 1e-4f);
    }
}
