#pragma once

#include "online/tours/FiveOverWindow.h"
#include "ui/framework/AnimatableState.h"

namespace Orvel::UI
{
class StateMachine;
}
class ChoiceRow;
class MultiplayerTourView;
class Text;
class UIGenericButton;
class UIMultiplayerBuffSelectionPanel;
struct MatchKind;
enum class RankedTeamType;

// The player chooses a tour and the length of the match. Then the search finds an opponent with the same choice.
class MultiplayerToursMenu : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerToursMenu);

public:
    // `isForFriends`: a match among friends, for experience only and without a price. The button then opens a room for a
    // friend.
    static void Open(IUIStateMachine& menu, bool isForFriends, RankedTeamType team = {});

    // After a cancelled search the button ignores the first second, so that a second tap doesn't start a new one. It isn't
    // disabled, because keys and gamepads would go to another button then.
    static inline bool delaysPlay = false;

    void OnClickBack() override;  // closes the list of buffs first

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnUpdate() override;

private:
    void SelectTour(int index);
    void ChooseOvers(int overs);
    void ShowTour();
    void ShowWindow();
    void OnPlayNowButtonClicked();
    void OnUnranked();
    void CreateChallenge();

    std::vector<Handle<MultiplayerTourView>> m_TourPanels;
    Handle<ChoiceRow>                        m_Overs;  // 2, 5
    Handle<Text>                             m_FiveOversTimerText;
    Handle<Text>                             m_Coins;
    Handle<Text>                             m_Trophies;
    Handle<Text>                             m_TourName;
    Handle<Text>                             m_StadiumName;
    Handle<Text>                             m_PrizeLabel;
    Handle<Text>                             m_WinTrophyLabel;
    Handle<Text>                             m_LoseTrophyLabel;
    Handle<Text>                             m_XpText;
    Handle<Text>                             m_PackName;
    Handle<GameObject>                       m_LeagueScoreObj;
    Handle<Text>                             m_LeagueScoreText;
    Handle<UIGenericButton>                  m_PlayNowButton;
    Handle<UIMultiplayerBuffSelectionPanel>  m_Buffs;
    Handle<Text>                             m_Note;
    std::vector<Handle<GameObject>>          m_Stakes;  // everything about the stake, hidden among friends

    int            m_CurrentSelectedTour = 0;
    double         m_PlaysFrom           = 0;  // in real seconds
    FiveOverWindow m_Window;
    std::int64_t   m_WindowShownAt = 0;  // Unix seconds
};

// Called when the main menu has loaded: after an online match it opens the multiplayer home.
void ReturnFromOnlineMatch(Orvel::UI::StateMachine& menu, const MatchKind& last);
