#pragma once

#include <functional>

// What a hundred matches in a room of two against two bring. The team's document remembers the request until it is answered, so a game
// that is closed meanwhile neither loses the reward nor gets it twice.
void CollectRoomReward(int roomType, std::function<void(bool isCollected)> onAnswer);
void ResumeRoomReward();  // if a request was left without an answer
