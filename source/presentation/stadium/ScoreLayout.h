#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Crest;
class MatchInfo;
class Text;

// One side's half of the big screen. What it has no words for is hidden.
class ScoreRow : public Component
{
    REFLECTED(ScoreRow);

public:
    struct Player
    {
        std::string name;
        std::string figures;
    };

    void ShowSide(int team, const std::string& name, std::vector<std::string> scores);
    void ShowPlayers(const Player& first, const Player& second);

private:
    Handle<Crest> m_Logo;
    Handle<Text>  m_TeamName;
    Handle<Text>  m_FirstInningScore;
    Handle<Text>  m_SecondInningScore;  // only a Test has one

    Handle<Text>       m_FirstName;  // the striker, or who bowls
    Handle<Text>       m_FirstFigures;
    Handle<Text>       m_SecondName;  // the batsman at the other end, or who bowled the last over
    Handle<Text>       m_SecondFigures;
    Handle<GameObject> m_BlackBg2;  // behind the second player
    Handle<GameObject> m_BlueLine;
};

// The score as the big screen has it: batsmen above, bowlers below. A legend is shown alone, with the man who bowls at him.
class ScoreLayout : public Component
{
    REFLECTED(ScoreLayout);

public:
    void Show(const MatchInfo& match);

private:
    Handle<ScoreRow> m_TopPanel;
    Handle<ScoreRow> m_BottomPanel;
    Handle<Text>     m_Standing;
};
