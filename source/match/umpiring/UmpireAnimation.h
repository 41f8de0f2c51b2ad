#pragma once

// What umpires can do. Each has a clip, and a trigger of its name.
enum class UmpireAnimation {
    kNone = -1,
    kNotOut,
    kBoundary4,
    kBoundary6,
    kFreeHit,
    kNoBall,
    kNoBall_v2,
    kOut,
    kBye,
    kRevokeLastSignal,
    kRevokeLastSignalOut,
    kCommencementOfLastOver,
    kWarningBounceBall,
    kThirdUmpire,
    kWalk,
    kWalk_v2,
    kWideBall,
    kLegBye,
    kDeadBall,
    kIdle,
    kWaitForRightBatsman,
    kWaitForLeftBatsman,
    kObservingWickets,
    kIdle_v2,
    kIdleFromLongWait,
    kWalkAndTurn,
    kStrategicTimeout,
    KUmpireReaction1,
    KUmpireReaction2
};
