#pragma once

#include "core/singletons/Manager.h"
#include "user/profile/ChallengeEnergy.h"

// Tells the server how the player's challenge energy has changed, and learns of changes on other devices.
class EnergySync : public Manager<EnergySync>
{
    REFLECTED(EnergySync);

public:
    void Synchronise();

protected:
    void OnCreate() override;

private:
    void AskOlderServer(const ChallengeEnergy::Report& report);
    void Take(const std::optional<Protocol::Energy>& energy, int status);

    bool m_IsAsking = false;
};
