#pragma once

#include "data/tables/PlayerDetails.h"

#include <optional>
#include <string>
#include <vector>

// The squad and the eleven of one side, before a match.
struct Lineup
{
    int                        team = -1;
    std::vector<PlayerDetails> squad;                 // as GetSquad returns it; the places below are indices
    std::vector<int>           eleven;                // places in the squad, in batting order; four in a super over
    bool                       hasGuestStar = false;  // he is always first in both lists

    const PlayerDetails& GetPlayer(int place) const { return squad[static_cast<std::size_t>(place)]; }
    std::vector<int>     GetElevenIds() const;
};

struct ElevenRules
{
    bool isSuperOver = false;
    bool isDomestic  = false;  // a league of clubs, with a limit on overseas players
    bool isUser      = true;
};

bool GetIsOverseas(const PlayerDetails& player);
int  GetBattingRating(const PlayerDetails& player);
int  GetBowlingRating(const PlayerDetails& player);

// `lastEleven` has player ids. One or two of them who have left the squad, injured for example, are replaced.
void PickDefaultEleven(Lineup& lineup, const ElevenRules& rules, const std::vector<int>& lastEleven = {});

// Puts a player into a row of the eleven. If he is already in it, the two players change places; otherwise he replaces the
// other one.
void PutInEleven(Lineup& lineup, int row, int place);

// The guest star opens the batting, the former opener takes the place of the weakest batsman, and that one is dropped.
void AddGuestStar(Lineup& lineup, const PlayerDetails& star);

// The message for the first rule that the eleven breaks. None if it may play.
std::optional<std::string> FindBrokenRule(const Lineup& lineup, const ElevenRules& rules);

// The eleven places for the match. In a super over, seven fielders follow the chosen four, including a keeper.
std::vector<int> GetPlayingOrder(const Lineup& lineup);
