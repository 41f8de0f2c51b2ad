#pragma once

#include "core/singletons/Manager.h"

// Tells the server what the player has done with his challenge energy, and hears what his other devices did.
class EnergySync : public Manager<EnergySync>
{
    REFLECTED(EnergySync);

public:
    void Synchronise();

protected:
    void OnCreate() override;

private:
    bool m_IsAsking = false;
};
