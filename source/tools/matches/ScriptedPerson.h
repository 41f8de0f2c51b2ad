#pragma once

class GamePlayController;

// A stand-in for a person, to measure how fair a difficulty is. It plays through the same commands as the controls do.
struct ScriptedPerson
{
    enum class Batting {
        Sensible,  // plays with the line of the ball, into a gap, and lofts more the shorter the match is
        Slogger    // lofts every ball over mid-wicket
    };
    enum class Bowling {
        GoodLength,  // at the top of off stump
        Anywhere     // wherever the marker can go
    };

    Batting batting = Batting::Sensible;
    Bowling bowling = Bowling::GoodLength;
};

// The person plays the user's side.
void JoinMatch(const ScriptedPerson& person, GamePlayController& play);

// The same from the next ball on, in a match that the computer was playing alone.
void HandOverTo(const ScriptedPerson& person, GamePlayController& play);
