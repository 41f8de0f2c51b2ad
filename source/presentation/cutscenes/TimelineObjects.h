#pragma once

class Director;
class GamePlayController;

// Changes the props of a timeline for this match: the ball, the cup, the teams' colours and names. Props are found by their
// names in the timeline. `subjectId` is the player whose name is written on the cheque.
void DressProps(const Director& director, const GamePlayController& play, int subjectId);

// 0 heads, 1 tails.
void ShowCoinFace(const Director& director, int face);
