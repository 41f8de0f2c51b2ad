#pragma once

#include "engine/Flags.h"

// The progress in one challenge, saved so that it can be resumed. Counts begin where the player took over the match.
struct ChallengeProgress
{
    // Flags for a batsman with objectives of his own.
    enum class PlayerStatus {
        None             = 0,
        kYetToBat        = 1,
        kPlaying         = 2,
        kAchievedRuns    = 4,
        kAchievedBalls   = 8,
        kAchievedFours   = 16,
        kAchievedSixes   = 32,
        kGotOut          = 64,
        kAchievedWickets = 128
    };
    // Flags for the player's side.
    enum class TeamStatus {
        None                      = 0,
        kPlaying                  = 1,
        kAchievedRuns             = 2,
        kAchievedBalls            = 4,
        kAchievedFours            = 8,
        kAchievedSixes            = 16,
        kAchievedPartnershipRuns  = 32,
        kAchievedPartnershipBalls = 64,
        kAchievedWicketsLimit     = 128,
        kAchievedWicketsTaken     = 256
    };

    bool isChallengeInProgress = false;  // there is a match to resume
    bool isChallengeCompleted  = false;  // the last attempt reached the objectives

    int teamRunsSinceChallengeStart         = 0;
    int ballsSinceChallengeStart            = 0;
    int foursSinceChallengeStart            = 0;
    int sixSinceChallengeStart              = 0;
    int wicketsTakenSinceChallengeStart     = 0;
    int wicketsFallenSinceChallengeStart    = 0;
    int partnershipRunsSinceChallengeStart  = 0;
    int partnershipBallsSinceChallengeStart = 0;
    int player1_RunsSinceChallengeStart     = 0;
    int player1_BallsSinceChallengeStart    = 0;
    int player1_FoursSinceChallengeStart    = 0;
    int player1_SixesSinceChallengeStart    = 0;
    int player2_RunsSinceChallengeStart     = 0;
    int player2_BallsSinceChallengeStart    = 0;
    int player2_FoursSinceChallengeStart    = 0;
    int player2_SixesSinceChallengeStart    = 0;

    // The score that the player took over; -1 in saves of older versions.
    int runsAtStart    = -1;
    int wicketsAtStart = -1;
    int ballsAtStart   = -1;

    PlayerStatus player1Status      = PlayerStatus::None;
    PlayerStatus player2Status      = PlayerStatus::None;
    TeamStatus   teamStatus         = TeamStatus::None;
    int          highestStarsScored = 0;
    int          restarts           = 0;  // since the challenge was begun anew
};

template <>
inline constexpr bool IsFlags<ChallengeProgress::PlayerStatus> = true;
template <>
inline constexpr bool IsFlags<ChallengeProgress::TeamStatus> = true;

// Each challenge has its own document. Empty if the challenge has never been begun.
ChallengeProgress LoadChallengeProgress(int challengeNo);
void              SaveChallengeProgress(int challengeNo, const ChallengeProgress& progress);
