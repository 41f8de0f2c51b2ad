#pragma once

#include "engine/Flags.h"

// One challenge since it was begun, kept so that it can be gone on with. Counts start where the player took the match over.
struct ChallengeProgress
{
    // Several at once, of a batsman with goals of his own.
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
    // Several at once, of his side.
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

    bool isChallengeInProgress = false;  // it can be gone on with
    bool isChallengeCompleted  = false;  // the last run reached its goals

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

    PlayerStatus player1Status      = PlayerStatus::None;
    PlayerStatus player2Status      = PlayerStatus::None;
    TeamStatus   teamStatus         = TeamStatus::None;
    int          highestStarsScored = 0;
};

template <>
inline constexpr bool IsFlags<ChallengeProgress::PlayerStatus> = true;
template <>
inline constexpr bool IsFlags<ChallengeProgress::TeamStatus> = true;

// One document a challenge. Nothing yet if it has never been begun.
ChallengeProgress LoadChallengeProgress(int challengeNo);
void              SaveChallengeProgress(int challengeNo, const ChallengeProgress& progress);
