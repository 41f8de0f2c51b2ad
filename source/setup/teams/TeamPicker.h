#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <vector>

class GameObject;
class TeamSign;
class UICircularListPositionCtrl;

// A wheel of crests, with the name and ratings of the selected team.
class TeamPicker : public Component
{
    REFLECTED(TeamPicker);

public:
    Listeners<> onChanged;

    // The other side's team, which the wheel skips.
    std::function<int()> getTakenTeam;

    void SetTeams(std::vector<int> teams, int chosen);  // ids, at least one; `chosen` is limited to their range

    void GoTo(int index);  // an index in the list

    void ShowArrows(bool areShown);  // hidden if there is only one choice

    int GetIndex() const { return m_Index; }
    int GetTeam() const { return m_Teams.empty() ? -1 : m_Teams[static_cast<std::size_t>(m_Index)]; }

protected:
    void OnCreate() override;

private:
    void Scroll(int step);
    void OnWheelChosen(int index);
    void Choose(int index);

    Handle<UICircularListPositionCtrl> m_Row;
    Handle<GameObject>                 m_SampleTile;
    Handle<TeamSign>                   m_Sign;
    std::vector<Handle<GameObject>>    m_Ratings;  // batting, bowling, fielding: each with a "Bar/Fill" and a "Value"

    std::vector<int> m_Teams;
    int              m_Index = 0;
};

// The next team in that direction that isn't taken. After the last comes the first.
int FindNextTeam(const std::vector<int>& teams, int from, int step, int takenTeam);
