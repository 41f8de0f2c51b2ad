#pragma once

class GamePlayController;

// Simulates a person, to measure how fair a difficulty is. It uses the same commands as the controls.
struct ScriptedPerson
{
    enum class Batting {
        Sensible,  // plays along the ball's line into gaps, and lofts more balls in shorter matches
        Slogger    // lofts every ball over mid-wicket
    };
    enum class Bowling {
        GoodLength,  // at the top of off stump
        Anywhere     // anywhere within the marker's area
    };

    Batting batting = Batting::Sensible;
    Bowling bowling = Bowling::GoodLength;
};

// The person plays for the user's side.
void JoinMatch(const ScriptedPerson& person, GamePlayController& play);

// The same, from the next ball on, for a match in which the computer has played both sides.
void HandOverTo(const ScriptedPerson& person, GamePlayController& play);
