#pragma once

#include "presentation/commentary/CommentaryLine.h"

#include <optional>

class ClipSequences;
class Random;
struct CommentaryMemory;
struct CommentarySituation;

// Chooses what the commentator says just before a ball, if anything: about the last ball, or the state of the innings. The
// topics have a fixed order, and the first one that applies is used. If he `isBusy` he says nothing, but some topics count as
// done.
std::optional<CommentaryLine> ChooseLineBetweenBalls(const CommentarySituation& now, CommentaryMemory& memory,
                                                     ClipSequences& clips, bool isBusy, Random& random);

// The number of overs in the first power play, for an innings of this length. 0: no power play.
int GetFirstPowerPlayOvers(int scheduledOvers);

// 1 in the first power play, 2 in the middle overs of a one-day match, 3 after them; 0 for innings without phases.
int CalculatePowerPlay(int totalOvers, int balls);
