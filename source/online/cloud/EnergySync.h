#pragma once

#include "core/singletons/Manager.h"

// Tells the server how the player's challenge energy has changed, and learns of changes on other devices.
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
