#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class DropDown;
class InputField;

// Cheats for testers of the ranked team: contracts, experience, money, league and connection. They are on the page RankedTools,
// and with --developer on the team's screens, after five taps on the title.
class RankedCheats : public Component
{
    REFLECTED(RankedCheats);

protected:
    void OnStart() override;

private:
    // Cards
    void LoadAllPlayers();  // the team owns every one
    void CheatResetAllContracts();
    void CheatResetContractsForPlayingXI();
    void CheatIncrementAllContracts();
    void CheatReduceContractsofPlayersRandomly();

    // Adds or removes the experience of one match. The hub then shows new levels.
    void AddExperience() { ChangeExperience(1); }
    void RemoveExperience() { ChangeExperience(-1); }
    void ChangeExperience(int sign);

    void AddMPs() { ChangeMoney(1); }
    void RemoveMPs() { ChangeMoney(-1); }
    void ChangeMoney(int sign);

    // League
    void SubmitScore();  // like a match with the chosen result, tour and overs
    void SetLeague();

    void Reconnect();

    Handle<InputField> m_Amount;
    Handle<DropDown>   m_Result, m_Tour, m_Overs, m_League;
};
