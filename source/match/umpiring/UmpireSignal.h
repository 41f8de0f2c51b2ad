#pragma once

// Saved and sent: never renumber.
enum class UmpireSignal {
    kNotOut,
    kBoundary4,
    kBoundary6,
    kFreehit,
    kNoBall,
    kNoBall_v2,
    kOut,
    kBye,
    kRevokeLastSignalToNotOut,
    kRevokeLastSignalToOut,
    kCommencementOfLastOver,
    kWarningBounceBall,
    kWideBall,
    kLegbye,
    kDeadBall,
    kDeadBall_ML,
    kThirdUmpire,
    KStrategicTimeOut
};
