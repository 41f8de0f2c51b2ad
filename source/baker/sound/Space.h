#pragma once

#include "baker/sound/Samples.h"

// The room around a sound: what its walls send back.
struct EchoSpace
{
    float seconds      = 1.5f;  // until it is a thousandth as loud
    float size         = 1;     // 1 a hall, 0.3 a room, 3 a stadium
    float brightness   = 0.5f;  // 0 curtains, 1 tiles
    float delaySeconds = 0.01f;
};

// The echoes alone, ringing on beyond the sound's end.
Stereo MakeEchoes(const Stereo& sound, const EchoSpace& space);
Stereo PutInto(const EchoSpace& space, const Stereo& sound, float level);  // both

inline constexpr EchoSpace RoomEcho    = { 0.35f, 0.3f, 0.5f, 0.004f };
inline constexpr EchoSpace HallEcho    = { 2.2f, 1, 0.45f, 0.02f };
inline constexpr EchoSpace StadiumEcho = { 2.6f, 2.6f, 0.3f, 0.07f };
