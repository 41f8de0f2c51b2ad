#pragma once

class MatchInfo;
struct PlayerDetails;

// The best player of the winning side by runs and wickets; in a drawn Test of both sides, in a tie of the side that batted
// first. Null if nobody has any figures.
const PlayerDetails* getManOfTheMatch(const MatchInfo& match);
