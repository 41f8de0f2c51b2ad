#pragma once

#include "presentation/commentary/CommentaryLine.h"

#include <optional>

class ClipSequences;
class Random;
struct CommentaryMemory;
struct CommentarySituation;

// What the commentator says just before a ball, if anything: a look back at the last one, or at the state of the innings. The
// first of a fixed order of topics that applies is taken. While he `isBusy` he says nothing, but some topics still pass by.
std::optional<CommentaryLine> ChooseLineBetweenBalls(const CommentarySituation& now, CommentaryMemory& memory,
                                                     ClipSequences& clips, bool isBusy, Random& random);

// The overs of the first power play, by the length of an innings. 0: it has none.
int GetFirstPowerPlayOvers(int scheduledOvers);

// 1 in the first power play, 2 in the middle overs of a one-day match, 3 after them; 0 for a length that has no phases.
int CalculatePowerPlay(int totalOvers, int balls);
