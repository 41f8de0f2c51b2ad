#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class DropDown;
class InputField;

// Testers' controls over the ranked team: contracts, experience, money, league and connection. They are on the page RankedTools, and with
// --developer over the team's own screens: tap their title five times.
class RankedCheats : public Component
{
    REFLECTED(RankedCheats);

protected:
    void OnStart() override;

private:
    // Contracts
    void CheatResetAllContracts();
    void CheatResetContractsForPlayingXI();
    void CheatIncrementAllContracts();
    void CheatReduceContractsofPlayersRandomly();

    // As much as a match brings, more or less. The hub congratulates on a new level.
    void AddExperience() { ChangeExperience(1); }
    void RemoveExperience() { ChangeExperience(-1); }
    void ChangeExperience(int sign);

    void AddMPs() { ChangeMoney(1); }
    void RemoveMPs() { ChangeMoney(-1); }
    void ChangeMoney(int sign);

    // League
    void SubmitScore();  // as after a match of that result, tour and overs
    void SetLeague();

    void Reconnect();

    Handle<InputField> m_Amount;
    Handle<DropDown>   m_Result, m_Tour, m_Overs, m_League;
};
