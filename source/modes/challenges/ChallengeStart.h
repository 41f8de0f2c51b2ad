#pragma once

struct ChallengeData;

// Takes the price of a challenge and loads the match scene, or says what is missing. Resuming is free; if the challenge has
// changed since, it begins again, also for free. False if it can't be played at all yet, because its stadium isn't on this device.
enum class ChallengeStart { GoOn, Anew };
bool StartChallenge(int challengeNo, ChallengeStart how);

bool GetCanGoOn(int challengeNo);

// What the player lacks to begin the challenge anew.
enum class ChallengeLack { Nothing, Energy, Coins };
ChallengeLack FindLack(const ChallengeData& challenge, bool isUnderWay);

void CountChallengeAttempt(int challengeNo);

// The challenge that was begun last: after a win the marker walks on from it. 0: none, or the marker has already walked.
int  GetMarkedChallenge();
void SetMarkedChallenge(int challengeNo);
