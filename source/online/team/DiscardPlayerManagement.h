#pragma once

#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

#include <string>

class LongList;
class Text;
class UIGenericButton;

// Cards that the team has too many of: the player picks those that go, and is paid for them.
class DiscardPlayerManagement : public Orvel::UI::AnimatableState
{
    REFLECTED(DiscardPlayerManagement);

public:
    // Leads there from a screen, to which it returns, if the team has more cards than it may. False: it hasn't.
    static bool OpenIfFull(IUIStateMachine& menu, std::string back = "MultiplayerMainMenuView");
    // For second copies. False: there are none.
    static bool OpenForDuplicates(IUIStateMachine& menu, std::string back = "MultiplayerMainMenuView");

    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void Fill();
    void FillRow(GameObject& row, int index);
    void Toggle(const RankedPlayerDatum* card);
    void Discard();

    static inline bool        s_AreCopies = false;
    static inline std::string s_Back;

    Handle<Text>            m_HeaderText;
    Handle<Text>            m_TitleText;
    Handle<Text>            m_RewardText;
    Handle<LongList>        m_List;
    Handle<UIGenericButton> m_DiscardButton;

    RankedCards m_Cards;
    RankedCards m_Chosen;
    RankedCards m_Eleven;  // marked, so that nobody breaks it by mistake
    int         m_Least = 1;
};
