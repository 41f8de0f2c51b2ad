#pragma once

// How far somebody has come with a ball that he goes for.
enum class FielderState {
    None,
    ReachIntersectionEarlyWithNormalSpeed,  // he will wait for it there
    ReachIntersectionOnTimeWithSlowSpeed,
    ReachIntersectionOnTime,
    ReachIntersectionAtBoundary,  // it will be over the rope before he is there
    StopFollowingIntersection,    // he backs up another one
    StopBallChase                 // another one has it
};
