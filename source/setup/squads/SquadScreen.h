#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <optional>

class DropDown;
class GameObject;
class TeamSign;
class Text;
struct Lineup;

// A side's eleven beside its whole squad. Tapping a row of each swaps a player in; tapping two rows of the eleven changes the
// batting order. The screen can only be left with an eleven that keeps the rules.
class SquadScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(SquadScreen);

public:
    void OnClickBack() override;
    void Refresh();

protected:
    void OnInitialize() override;
    void OnShow() override;

    virtual bool GetIsUser() const = 0;

private:
    Lineup& GetLineup() const;
    bool    GetMayChange() const;  // a partner may only watch
    void    ShowEleven();
    void    ShowSquad();
    void    ShowFilter();

    void OnElevenRowTapped(int row);
    void OnSquadRowTapped(int place);
    void FinishSwap();
    void ClearSelection();

    [[nodiscard]] bool Confirm();  // shows the broken rule, if there is one
    void               OnAutoSelectSquad();
    void               OnOtherSide();
    void               OnNextButtonClick();

    Handle<TeamSign>   m_TeamIcon;
    Handle<Text>       m_PlayingXI;
    Handle<GameObject> m_ElevenSample;
    Handle<GameObject> m_SquadSample;
    Handle<DropDown>   m_Filter;
    Handle<GameObject> m_AutoSelect;
    Handle<GameObject> m_Buttons;
    Handle<Text>       m_Final11TeamMsg;
    Handle<GameObject> m_HowTo;
    Handle<GameObject> m_ButtonNext;  // starts a tournament's match
    Handle<GameObject> m_Done;        // leads back to the settings of any other

    std::optional<int> m_WaitingRow;    // of the eleven
    std::optional<int> m_WaitingPlace;  // in the squad
};

class UISquadSelection : public SquadScreen
{
    REFLECTED(UISquadSelection);

protected:
    bool GetIsUser() const override { return true; }
};

class UIAISquadSelection : public SquadScreen
{
    REFLECTED(UIAISquadSelection);

protected:
    bool GetIsUser() const override { return false; }
};
