#include "modes/challenges/ChallengeProgress.h"

#include "data/saves/GamePrefsManager.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(ChallengeProgress::PlayerStatus, None, kYetToBat, kPlaying, kAchievedRuns, kAchievedBalls, kAchievedFours,
             kAchievedSixes, kGotOut, kAchievedWickets)
REFLECT_ENUM(ChallengeProgress::TeamStatus, None, kPlaying, kAchievedRuns, kAchievedBalls, kAchievedFours, kAchievedSixes,
             kAchievedPartnershipRuns, kAchievedPartnershipBalls, kAchievedWicketsLimit, kAchievedWicketsTaken)

REFLECT(ChallengeProgress)
{
    FIELD(isChallengeInProgress);
    FIELD(isChallengeCompleted);
    FIELD(teamRunsSinceChallengeStart);
    FIELD(ballsSinceChallengeStart);
    FIELD(foursSinceChallengeStart);
    FIELD(sixSinceChallengeStart);
    FIELD(wicketsTakenSinceChallengeStart);
    FIELD(wicketsFallenSinceChallengeStart);
    FIELD(partnershipRunsSinceChallengeStart);
    FIELD(partnershipBallsSinceChallengeStart);
    FIELD(player1_RunsSinceChallengeStart);
    FIELD(player1_BallsSinceChallengeStart);
    FIELD(player1_FoursSinceChallengeStart);
    FIELD(player1_SixesSinceChallengeStart);
    FIELD(player2_RunsSinceChallengeStart);
    FIELD(player2_BallsSinceChallengeStart);
    FIELD(player2_FoursSinceChallengeStart);
    FIELD(player2_SixesSinceChallengeStart);
    FIELD(runsAtStart);
    FIELD(wicketsAtStart);
    FIELD(ballsAtStart);
    FIELD(player1Status);
    FIELD(player2Status);
    FIELD(teamStatus);
    FIELD(highestStarsScored);
    FIELD(restarts);
}

namespace
{
DocumentOptions GetOptions(int challengeNo)
{
    return { .customName = "_No" + std::to_string(challengeNo) };
}
}

ChallengeProgress LoadChallengeProgress(int challengeNo)
{
    return GamePrefsManager::Instance().Load<ChallengeProgress>(GetOptions(challengeNo)).value_or(ChallengeProgress());
}

void SaveChallengeProgress(int challengeNo, const ChallengeProgress& progress)
{
    GamePrefsManager::Instance().Save(progress, GetOptions(challengeNo));
}
