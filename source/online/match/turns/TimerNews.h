#pragma once

#include "protocol/Value.h"

#include <string>

class Countdown;

// Messages to the other devices about a player's time (kTimerDataSync).
Protocol::Table TellTimerStart(const std::string& user, float seconds);
Protocol::Table TellTimerStop(const std::string& user);
Protocol::Table TellTimerPause(const std::string& user, bool isPaused);

// Starts or stops the copy of the timer on another device.
void FollowTimer(Countdown& time, const Protocol::Table& news);
