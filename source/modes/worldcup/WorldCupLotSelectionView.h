#pragma once

#include "data/tables/PlayerDetails.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <vector>

class Button;
class GameObject;
class Image;
class Text;
class TeamSign;
class WorldCupSquadLotCell;

// The player chooses fifteen of the team's players for the world cup. The choice is saved with the tournament.
class WorldCupLotSelectionView : public Component
{
    REFLECTED(WorldCupLotSelectionView);

public:
    void Initialize(int team, std::function<void()> onComplete);  // starts hidden
    void SelectRecomendedPlayers();

protected:
    void OnEnable() override;

private:
    void BeginKeys();
    void OnCellPressed(int player);
    void OnNextPressed();
    void ShowSelection();
    void SetUserInfo(const std::string& words);

    Handle<TeamSign>   m_Team;
    Handle<Text>       m_TeamName;
    Handle<Image>      m_DecorativeSection;  // in the colour of the team's kit
    Handle<Text>       m_UserInfo;
    Handle<Text>       m_Count;
    Handle<GameObject> m_Cells;
    Handle<GameObject> m_SampleCell;
    Handle<GameObject> m_Names;  // of the chosen players, in the order of choice
    Handle<GameObject> m_SampleName;
    Handle<Button>     m_Recommended;
    Handle<Button>     m_NextButton;

    std::vector<PlayerDetails>                m_PlayerDetails;
    std::vector<int>                          m_SelectedPlayers;
    std::vector<Handle<WorldCupSquadLotCell>> m_CellsOfPlayers;
    std::function<void()>                     m_OnComplete;
};
