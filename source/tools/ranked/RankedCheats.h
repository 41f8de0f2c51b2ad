#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class DropDown;
class InputField;

// Testers' controls over the ranked team: contracts, money, league and connection. They are on the page RankedTools, and with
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
