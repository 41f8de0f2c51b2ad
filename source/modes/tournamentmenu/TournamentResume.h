#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class GameObject;
class LeaningSplit;
class TeamSign;
class Text;
class UIGenericButton;

// Asks a player who returns to a tournament whether to continue it or begin again.
class TournamentResume : public Orvel::UI::AnimatableState
{
    REFLECTED(TournamentResume);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void UpdateMatchDetails();
    void ShowFigures();
    void OnResume();
    void OnNewTournament();

    Handle<Text>            m_HeadingTxt;
    Handle<Text>            m_Note;
    Handle<LeaningSplit>    m_Split;
    Handle<GameObject>      m_TextInfo;   // the next match, while there is one
    Handle<Text>            m_NextTitle;  // the final and the matches on the way there have names
    Handle<TeamSign>        m_UserImage;
    Handle<TeamSign>        m_OpponentImage;
    Handle<GameObject>      m_Ended;  // shows the winner after the last match
    Handle<Text>            m_EndText;
    Handle<TeamSign>        m_Champion;
    Handle<TeamSign>        m_UserTeam;
    Handle<GameObject>      m_RankCell;
    Handle<GameObject>      m_PointCell;
    Handle<Text>            m_GroupRankTitle;
    Handle<Text>            m_GroupRanking;
    Handle<Text>            m_UserMatches;
    Handle<Text>            m_UserWin;
    Handle<Text>            m_UserLoss;
    Handle<Text>            m_UserTieTitle;
    Handle<Text>            m_UserTie;
    Handle<Text>            m_Points;
    Handle<UIGenericButton> m_NewButton;
    Handle<UIGenericButton> m_ResumeButton;
};
