#pragma once

#include "core/defines/MatchDefines.h"
#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class Button;
class ChoiceRow;
class GameObject;
class LeaningSplit;
class PlayerPreview;
class SharedSetup;
class TeamPicker;
class Text;

// The player chooses both teams for a quick match, a Test or a super over.
class UITeamSelection : public Orvel::UI::AnimatableState
{
    REFLECTED(UITeamSelection);

public:
    void OnClickBack() override;

    // Where players set up their match together
    struct Choice
    {
        Defines::TeamType type  = Defines::TeamType::International;
        int               index = 0;  // among the teams of that type

        bool operator==(const Choice&) const = default;
    };
    Choice             GetChoice(bool isUser) const;
    [[nodiscard]] bool ShowChoice(bool isUser, const Choice& choice);  // false: there is no such team
    void               MoveOn();

    static void ForgetLegendsVideo() { s_HasWatchedLegendsVideo = false; }

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void ChooseFirstTeams();
    void HideTypes();
    void LayOutSharedMatch(const SharedSetup& shared);
    void ShowTypes(bool isUser) const;
    void OnTeamTypeChosen(bool isUser, int option);
    void OnTeamsChanged();

    void OnNext();
    void OnClickPlayWithLegends();

    Handle<Text>          m_HeaderText;
    Handle<TeamPicker>    m_UserSide;
    Handle<TeamPicker>    m_OpponentSide;
    Handle<Text>          m_UserName;
    Handle<Text>          m_OpponentName;
    Handle<ChoiceRow>     m_UserTypes;
    Handle<ChoiceRow>     m_OpponentTypes;
    Handle<PlayerPreview> m_Captains;
    Handle<LeaningSplit>  m_Split;
    Handle<Button>        m_Next;
    Handle<Button>        m_PlayWithLegends;
    Handle<GameObject>    m_LegendsNote;

    // Legends play, also in later online matches, until the home screen begins a new match against the computer.
    static inline bool s_HasWatchedLegendsVideo = false;
};
