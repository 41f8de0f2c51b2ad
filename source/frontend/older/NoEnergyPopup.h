#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Graphic;

// Stands on the dialog "NoEnergyPopup": colours a slot for each point of energy that the player has.
class NoEnergyPopup : public Component
{
    REFLECTED(NoEnergyPopup);

protected:
    void OnEnable() override { m_ShownEnergy = -1; }
    void OnFrame() override;

private:
    std::vector<Handle<Graphic>> m_Slots;
    int                          m_ShownEnergy = -1;
};
