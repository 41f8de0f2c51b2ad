#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class GameObject;
class Image;
class MatchInfo;
class OverBalls;
class TeamSign;
class Text;
struct BallOutcome;

// The score during the whole match. Names are short here; the score card has them in full.
class UIScoreBar : public Component
{
    REFLECTED(UIScoreBar);

public:
    // Updates it from the match.
    void UpdateScorebar();

    // Shows the speed of the last ball for two seconds, in place of this over's balls.
    void setSpeedText(float speedKmh);

protected:
    void OnStart() override;

private:
    void Show(const MatchInfo& match);
    void ShowRuns(const BallOutcome& ball);
    void ShowSpeedOfBall();
    void ShowLegend();
    void ShowTabs(const MatchInfo& match, const std::string& note);
    void ShowBatsmen(const MatchInfo& match);
    void ShowBowler(const MatchInfo& match);
    void SetCurrRunsInOverText();

    Handle<TeamSign>   m_BattingTeam;
    Handle<TeamSign>   m_BowlingTeam;
    Handle<Text>       BattingTeamAbv;
    Handle<Text>       BowlingTeamAbv;
    Handle<Text>       BattingTeamRunAndWickets;
    Handle<Text>       Overs;
    Handle<Text>       m_OversNote;
    Handle<Text>       BatsmanStrikeInfo;
    Handle<Text>       BatsmanStrikeRuns;
    Handle<Text>       BatsmanStrikeBallsFaced;
    Handle<GameObject> m_NonStriker;
    Handle<Text>       m_TargetTxt;   // only in the legend's matches
    Handle<Image>      m_LegendsAge;  // a line whose colour stands for his age
    Handle<GameObject> m_BowlerTypeTab;
    Handle<Text>       m_BowlerType;
    Handle<Text>       BatsmanNonStrikeInfo;
    Handle<Text>       BatsmanNonStrikeRuns;
    Handle<Text>       BatsmanNonStrikeBallsFaced;
    Handle<Text>       m_ProjectedScoreHeader;
    Handle<Text>       m_ProjectedScore;
    Handle<Text>       m_BowlerName;
    Handle<Text>       BowlingSideInfo;
    Handle<Text>       m_BowlerOvers;
    Handle<OverBalls>  m_CurrRunsInOver;
    Handle<GameObject> m_Speed;
    Handle<Text>       bowlingSpeedText;
    Handle<GameObject> m_PowerPlayTextBg;
    Handle<GameObject> m_NoteTab;
    Handle<Text>       BattingSideInfo;
};
