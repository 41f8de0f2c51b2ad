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

// Chooses a tour and the length of the match, and then looks for an opponent who has chosen the same.
class MultiplayerToursMenu : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerToursMenu);

public:
    // Only among friends, who play for experience and pay nothing: the button opens a room for one of them.
    static void Open(IUIStateMachine& menu, bool isForFriends, RankedTeamType team = {});

    // Who has just cancelled a search can't begin the next one by a second tap: the button waits for a second.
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
    std::vector<Handle<GameObject>>          m_Stakes;  // all that friends don't play for

    int            m_CurrentSelectedTour = 0;
    FiveOverWindow m_Window;
    std::int64_t   m_WindowShownAt = 0;  // Unix seconds
};

// The main menu has loaded. Who comes back from an online match finds the ranked team's home again, or the next opponent.
void ReturnFromOnlineMatch(Orvel::UI::StateMachine& menu, const MatchKind& last);
