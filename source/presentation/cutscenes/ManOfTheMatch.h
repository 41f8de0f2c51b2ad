#pragma once

class MatchInfo;
struct PlayerDetails;

// The best of the winning side by runs and wickets: of both sides in a drawn Test, of the side that batted first in a tie.
// None if nobody has any figures.
const PlayerDetails* getManOfTheMatch(const MatchInfo& match);
