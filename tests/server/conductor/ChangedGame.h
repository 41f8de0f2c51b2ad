#pragma once

#include "protocol/RoomMessage.h"
#include "server/services/Config.h"

#include <functional>

// What a player with a modified game sends: see Conductor::tamper.
namespace ChangedGame
{
// Changes an event's JSON, which has lists in place of records. False if the event has none.
bool ChangeJson(Bytes& message, std::uint8_t code, const std::function<void(Json&)>& change);
// In the match that a device hands over
void ForgeScore(Bytes& message);
// Holds back the match that a device hands over.
void KeepMatch(Bytes& message);
// Of a ball that this player's device decides, the others only hear how it has ended.
void KeepBall(Bytes& message);
// First the player says that the match is over, then that he has won it, and then he leaves. The next step.
int  CallOver(Bytes& message, int step);
// In the set-up: this player seems to have restarted his game once more.
void BeginSetUpAgain(Bytes& message, int times);
// Before a ball, this player alone hears of another score. False if the message isn't about a ball.
bool TellAnotherScore(Bytes& message, int player);
}
