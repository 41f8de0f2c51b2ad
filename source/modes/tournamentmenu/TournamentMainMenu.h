#pragma once

#include "engine/Handle.h"
#include "modes/tournamentmenu/TournamentHome.h"

class GameObject;
class LeaningSplit;
class PlayerFigure;
class TeamSign;
class Text;
class TournamentMenuAnim;

// The home screen of a tournament: the next match, the player's place in it, and the leading players.
class TournamentMainMenu : public TournamentHome
{
    REFLECTED(TournamentMainMenu);

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnRevealAnimationFinish() override;

private:
    void Introduce();
    void ShowNextMatch();
    void ShowPlace();
    void ShowLeaders();

    Handle<Text> m_HeaderLabel;
    Handle<Text> m_Progress;

    Handle<LeaningSplit> m_Split;
    Handle<TeamSign>     m_UserSign;
    Handle<TeamSign>     m_OpponentSign;
    Handle<GameObject>   m_Versus;
    Handle<Text>         m_StageText;
    Handle<Text>         m_GroundText;
    Handle<Text>         m_PlayLabel;

    Handle<TournamentMenuAnim> m_Introduction;

    Handle<TeamSign> m_Team;
    Handle<Text>     m_GroupRankTitle;
    Handle<Text>     m_GroupRank;
    Handle<Text>     m_Group;  // empty if there is only one
    Handle<Text>     m_Played;
    Handle<Text>     m_Won;
    Handle<Text>     m_Lost;
    Handle<Text>     m_Tied;  // or drawn
    Handle<Text>     m_Points;

    Handle<PlayerFigure> m_TopScorer;
    Handle<PlayerFigure> m_HighestScorer;
    Handle<PlayerFigure> m_TopWicketTaker;
    Handle<PlayerFigure> m_BestBowlingFigure;

    float m_RewardMultiplier = 1;  // above 1 during an event
};
