#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <optional>

class DropDown;
class GameObject;
class TeamSign;
class Text;
struct Lineup;

// Shows a side's eleven beside its whole squad. Tapping a row in each list replaces a player; tapping two rows of the eleven
// changes the batting order. The screen can only be left with a valid eleven.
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
    bool    GetMayChange() const;  // false for a partner who only watches
    bool    GetShowsOverseas(int place) const;
    void    ShowEleven();
    void    ShowSquad();
    void    ShowFilter();

    void OnElevenRowTapped(int row);
    void OnSquadRowTapped(int place);
    void FinishSwap();
    void ClearSelection();

    [[nodiscard]] bool Confirm();  // false: shows the broken rule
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
    Handle<GameObject> m_Done;        // returns to the settings of any other match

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
