#pragma once

#include "baker/sound/Samples.h"

// The echo of a room.
struct EchoSpace
{
    float seconds      = 1.5f;  // until the echo has a thousandth of its loudness
    float size         = 1;     // 1 a hall, 0.3 a room, 3 a stadium
    float brightness   = 0.5f;  // 0: curtains, 1: tiles
    float delaySeconds = 0.01f;
};

// Only the echoes, which continue after the sound's end.
Stereo MakeEchoes(const Stereo& sound, const EchoSpace& space);
Stereo PutInto(const EchoSpace& space, const Stereo& sound, float level);  // sound and echoes

inline constexpr EchoSpace RoomEcho    = { 0.35f, 0.3f, 0.5f, 0.004f };
inline constexpr EchoSpace HallEcho    = { 2.2f, 1, 0.45f, 0.02f };
inline constexpr EchoSpace StadiumEcho = { 2.6f, 2.6f, 0.3f, 0.07f };
