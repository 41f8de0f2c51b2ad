#pragma once

#include <functional>

// The reward for a hundred matches in a room of two against two. The team's document keeps the request until it is answered, so
// closing the game neither loses the reward nor gives it twice.
void CollectRoomReward(int roomType, std::function<void(bool isCollected)> onAnswer);
void ResumeRoomReward();  // repeats a request that wasn't answered
