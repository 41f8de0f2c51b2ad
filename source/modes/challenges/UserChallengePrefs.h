#pragma once

#include <vector>

// The player's progress through the challenges. Numbers count from 1.
struct UserChallengePrefs
{
    int  currentTierNumber    = 1;  // that of currentChallengeNo
    int  currentChallengeNo   = 1;  // the next one to win; after the last, one more than there are
    int  maxChallengeReached  = 1;
    int  totalStarsEarned     = 0;
    bool isWelcomeScreenShown = false;

    std::vector<int> starsCollecedForEachChallenge;  // the best of each, from 0 to 3
    std::vector<int> eachChallengeAttempts;

    int  GetStars(int challengeNo) const;
    int  GetAttempts(int challengeNo) const;
    void SetStarsAchieved(int challengeNo, int stars);  // keeps the best result
    void UpdateAttemptCounter(int challengeNo, int count);

    // Winning the next challenge in line opens the one after it. True if it did.
    bool OnChallengeWon(int challengeNo);

private:
    void UpdateStarsArray(int challenges);
};

// All of this is one document. Save it after each change, because every reader loads it again.
UserChallengePrefs LoadChallengePrefs();
void               SaveChallengePrefs(const UserChallengePrefs& prefs);
