#pragma once

struct ChallengeData;

// Takes what a challenge costs and leaves for the match scene, or says what is missing. Going on with one costs nothing.
// False if it can't be played yet, whatever the player owns: its ground isn't on this device.
enum class ChallengeStart { GoOn, Anew };
bool StartChallenge(int challengeNo, ChallengeStart how);

bool GetCanGoOn(int challengeNo);

// What the player is short of to begin it anew.
enum class ChallengeLack { Nothing, Energy, Coins };
ChallengeLack FindLack(const ChallengeData& challenge, bool isUnderWay);

void CountChallengeAttempt(int challengeNo);

// The challenge that the player began last: his marker walks on from there when he has won it. 0: none, or it has walked.
int  GetMarkedChallenge();
void SetMarkedChallenge(int challengeNo);
