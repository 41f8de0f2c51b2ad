#pragma once

class MatchInfo;
struct PlayerDetails;

struct ManOfTheMatch
{
    const PlayerDetails* player  = nullptr;  // null if nobody has any figures
    bool                 isUsers = false;    // his id doesn't tell: online, both sides may have him
};

// The best player of the winning side by runs and wickets; in a drawn Test of both sides, in a tie of the side that batted
// first.
ManOfTheMatch getManOfTheMatch(const MatchInfo& match);
