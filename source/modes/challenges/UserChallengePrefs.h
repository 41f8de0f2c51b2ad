#pragma once

#include <vector>

// How far the player has come through the challenges. Numbers count from 1.
struct UserChallengePrefs
{
    int  currentTierNumber    = 1;  // that of currentChallengeNo
    int  currentChallengeNo   = 1;  // the next one in line; one more than there are when all are won
    int  maxChallengeReached  = 1;
    int  totalStarsEarned     = 0;
    bool isWelcomeScreenShown = false;

    std::vector<int> starsCollecedForEachChallenge;  // the best of each, from 0 to 3
    std::vector<int> eachChallengeAttempts;

    int  GetStars(int challengeNo) const;
    int  GetAttempts(int challengeNo) const;
    void SetStarsAchieved(int challengeNo, int stars);  // fewer than before change nothing
    void UpdateAttemptCounter(int challengeNo, int count);

    // A won challenge opens the next one, if it was the last in line. True if it did.
    bool OnChallengeWon(int challengeNo);

private:
    void UpdateStarsArray(int challenges);
};

// The one document of all that. Whoever changes it saves it at once, so every reader loads the latest.
UserChallengePrefs LoadChallengePrefs();
void               SaveChallengePrefs(const UserChallengePrefs& prefs);
