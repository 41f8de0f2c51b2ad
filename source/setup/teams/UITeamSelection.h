#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class Button;
class ChoiceRow;
class GameObject;
class LeaningSplit;
class PlayerPreview;
class TeamPicker;
class Text;

// The player chooses his team and the opponent, for a quick match, a Test or a super over.
class UITeamSelection : public Orvel::UI::AnimatableState
{
    REFLECTED(UITeamSelection);

public:
    void OnClickBack() override;

protected:
    void OnInitialize() override;

private:
    void ChooseFirstTeams();
    void OnTeamTypeChosen(bool isUser, int option);
    void OnTeamsChanged();

    void OnNext();
    void OnClickPlayWithLegends();

    Handle<Text>          m_HeaderText;
    Handle<TeamPicker>    m_UserSide;
    Handle<TeamPicker>    m_OpponentSide;
    Handle<ChoiceRow>     m_UserTypes;
    Handle<ChoiceRow>     m_OpponentTypes;
    Handle<PlayerPreview> m_Captains;
    Handle<LeaningSplit>  m_Split;
    Handle<Button>        m_Next;
    Handle<Button>        m_PlayWithLegends;
    Handle<GameObject>    m_LegendsNote;

    bool m_HasWatchedLegendsVideo = false;
};
