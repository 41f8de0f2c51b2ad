#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Crest;
class MatchInfo;
class Text;

// One side's half of the big screen. Lines without a text are hidden.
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

    Handle<Text>       m_FirstName;  // the striker, or the bowler
    Handle<Text>       m_FirstFigures;
    Handle<Text>       m_SecondName;  // the other batsman, or the bowler of the last over
    Handle<Text>       m_SecondFigures;
    Handle<GameObject> m_BlackBg2;  // behind the second player
    Handle<GameObject> m_BlueLine;
};

// The score on the big screen: batsmen above, bowlers below. In a legend's match only he and the bowler are shown.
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
