#pragma once

// Takes what a challenge costs and leaves for the match scene, or says what is missing. Going on with one costs nothing.
enum class ChallengeStart { GoOn, Anew };
void StartChallenge(int challengeNo, ChallengeStart how);

bool GetCanGoOn(int challengeNo);
void CountChallengeAttempt(int challengeNo);

// The challenge that the player began last: his marker walks on from there when he has won it. 0: none, or it has walked.
int  GetMarkedChallenge();
void SetMarkedChallenge(int challengeNo);
