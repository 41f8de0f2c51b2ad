#pragma once

#include "data/tables/PlayerDetails.h"

#include <optional>
#include <string>
#include <vector>

// One side before a match.
struct Lineup
{
    int                        team = -1;
    std::vector<PlayerDetails> squad;                 // in the order of GetSquad, which is how the match reads the places below
    std::vector<int>           eleven;                // places in the squad, in batting order; four in a super over
    bool                       hasGuestStar = false;  // he is first in both lists, and stays there

    const PlayerDetails& GetPlayer(int place) const { return squad[static_cast<std::size_t>(place)]; }
    std::vector<int>     GetElevenIds() const;
};

struct ElevenRules
{
    bool isSuperOver = false;
    bool isDomestic  = false;  // a league of clubs, with a limit on overseas players
    bool isUser      = true;
};

int GetBattingRating(const PlayerDetails& player);
int GetBowlingRating(const PlayerDetails& player);

// `lastEleven`, by player ids, is taken if all of it is still in the squad.
void PickDefaultEleven(Lineup& lineup, const ElevenRules& rules, const std::vector<int>& lastEleven = {});

// The player takes that row of the eleven. If he is in it already, the two change places; otherwise the other one drops out.
void PutInEleven(Lineup& lineup, int row, int place);

// He opens the batting; the former opener takes the place of the weakest batsman, who drops out.
void AddGuestStar(Lineup& lineup, const PlayerDetails& star);

// The message for the first rule that the eleven breaks. None if it may play.
std::optional<std::string> FindBrokenRule(const Lineup& lineup, const ElevenRules& rules);

// The eleven places that the match reads. A super over's four are followed by seven fielders, with a keeper among them.
std::vector<int> GetPlayingOrder(const Lineup& lineup);
