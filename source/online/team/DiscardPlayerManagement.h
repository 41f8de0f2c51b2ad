#pragma once

#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

#include <string>

class LongList;
class Text;
class UIGenericButton;

// The player chooses which surplus cards to sell.
class DiscardPlayerManagement : public Orvel::UI::AnimatableState
{
    REFLECTED(DiscardPlayerManagement);

public:
    // Opens this screen if the team has more cards than allowed. False if it hasn't.
    static bool OpenIfFull(IUIStateMachine& menu);
    // For cards that the team has more than once; returns to `back`. False if there are none.
    static bool OpenForDuplicates(IUIStateMachine& menu, std::string back);

    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    static bool Open(IUIStateMachine& menu, std::string back, bool areCopies);

    void Fill();
    void FillRow(GameObject& row, int index);
    void Toggle(const RankedPlayerDatum* card);
    void Discard();

    Handle<Text>            m_HeaderText;
    Handle<Text>            m_TitleText;
    Handle<Text>            m_RewardText;
    Handle<LongList>        m_List;
    Handle<UIGenericButton> m_DiscardButton;

    bool        m_AreCopies = false;  // sells cards that the team has more than once
    std::string m_Back;               // the screen that follows
    RankedCards m_Cards;
    RankedCards m_Chosen;
    RankedCards m_Playing;  // in an eleven of any team: they are marked, so that the player doesn't sell one by mistake
    int         m_Least = 1;
};
