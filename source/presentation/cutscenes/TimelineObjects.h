#pragma once

class Director;
class GamePlayController;

// Gives the props of a director's timeline what this match has: its ball, its cup, the teams' colours and names. Props are known
// by their names in the timeline. `subjectId` is the player whose name goes on the cheque.
void DressProps(const Director& director, const GamePlayController& play, int subjectId);

// 0 heads, 1 tails.
void ShowCoinFace(const Director& director, int face);
