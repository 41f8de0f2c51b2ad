#pragma once

#include "protocol/Value.h"

#include <string>

class Countdown;

// What the others hear of a player's time (kTimerDataSync).
Protocol::Table TellTimerStart(const std::string& user, float seconds);
Protocol::Table TellTimerStop(const std::string& user);
Protocol::Table TellTimerPause(const std::string& user, bool isPaused);

// They see it run, or stop, on their own devices.
void FollowTimer(Countdown& time, const Protocol::Table& news);
