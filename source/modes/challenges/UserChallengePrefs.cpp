/*
 * Keeps the player's stars, attempts and position in the line of challenges, and loads and saves
 * them as one record. Stars and attempts are lists with one place for each challenge, and the
 * total of stars is derived from the first list. The methods change the copy in memory, so a
 * caller loads it, changes it and then saves it.
 */
#include "modes/challenges/UserChallengePrefs.h"

#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"

#include <numeric>

REFLECT(UserChallengePrefs)
{
    FIELD(currentTierNumber);
    FIELD(currentChallengeNo);
    FIELD(maxChallengeReached);
    FIELD(totalStarsEarned);
    FIELD(isWelcomeScreenShown);
    FIELD(starsCollecedForEachChallenge);
    FIELD(eachChallengeAttempts);
}

namespace
{
constexpr int MostStars = 3;

// Challenge 1 is at place 0. Numbers below 1 also give place 0, which avoids a wrap to a huge
// unsigned index.
std::size_t GetPlace(int challengeNo)
{
    return static_cast<std::size_t>(std::max(challengeNo, 1) - 1);
}
}

// A challenge beyond the end of the list has no stars yet, so the answer is 0.
int UserChallengePrefs::GetStars(int challengeNo) const
{
    const std::size_t place = GetPlace(challengeNo);
    return place < starsCollecedForEachChallenge.size() ? starsCollecedForEachChallenge[place] : 0;
}

int UserChallengePrefs::GetAttempts(int challengeNo) const
{
    const std::size_t place = GetPlace(challengeNo);
    return place < eachChallengeAttempts.size() ? eachChallengeAttempts[place] : 0;
}

// Grows both lists to the same length and fills new places with 0. A smaller number doesn't
// shorten the list of stars.
void UserChallengePrefs::UpdateStarsArray(int challenges)
{
    const std::size_t count = std::max(static_cast<std::size_t>(std::max(challenges, 0)), starsCollecedForEachChallenge.size());
    starsCollecedForEachChallenge.resize(count);
    eachChallengeAttempts.resize(count);
}

// `challengeNo` must be at least 1, or an empty list would get no place to write to.
void UserChallengePrefs::SetStarsAchieved(int challengeNo, int stars)
{
    UpdateStarsArray(challengeNo);
    int& best        = starsCollecedForEachChallenge[GetPlace(challengeNo)];
    // With a best of 2, a result of 1 leaves 2, a 3 gives 3, and a 5 is cut to 3.
    best             = std::clamp(stars, best, MostStars);
    // Summed anew and not added to, so a repeated win doesn't count its stars twice.
    totalStarsEarned = std::accumulate(starsCollecedForEachChallenge.begin(), starsCollecedForEachChallenge.end(), 0);
}

void UserChallengePrefs::UpdateAttemptCounter(int challengeNo, int count)
{
    UpdateStarsArray(challengeNo);
    eachChallengeAttempts[GetPlace(challengeNo)] += count;
}

bool UserChallengePrefs::OnChallengeWon(int challengeNo)
{
    // A replay of an earlier challenge doesn't move the player on.
    if (challengeNo != maxChallengeReached)
        return false;
    currentChallengeNo = maxChallengeReached = challengeNo + 1;
    // If the tables give no tier for the new number, the player stays in the current one.
    if (const int tier = GameDataReader::Instance().GetTierNoForChallenge(currentChallengeNo); tier > 0)
        currentTierNumber = tier;
    return true;
}

// Starts from the defaults if nothing could be loaded. Setting 0 stars on the last challenge can't
// lower its best; it extends the lists and sums up the total again.
UserChallengePrefs LoadChallengePrefs()
{
    UserChallengePrefs prefs = GamePrefsManager::Instance().Load<UserChallengePrefs>().value_or(UserChallengePrefs());
    // Makes the list as long as there are challenges: an update may have brought more, or the save comes from an older version.
    prefs.SetStarsAchieved(std::max(GameDataReader::Instance().GetNoOfChallenges(), 1), 0);
    return prefs;
}

void SaveChallengePrefs(const UserChallengePrefs& prefs)
{
    GamePrefsManager::Instance().Save(prefs);
}
