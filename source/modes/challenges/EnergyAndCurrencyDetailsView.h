#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Control;
class Image;
class Text;

// Shows the player's energy, and when the next unit comes.
class EnergyAndCurrencyDetailsView : public Component
{
    REFLECTED(EnergyAndCurrencyDetailsView);

protected:
    void OnEnable() override { UpdateChallengeEnergy(); }
    void OnFrame() override;

private:
    void UpdateChallengeEnergy();
    void OnAddEnergy();

    std::vector<Handle<Image>> m_EnergyIcons;  // filled from the last one
    Handle<Text>               m_MinsRemainingText;
    Handle<Text>               m_UnlimitedText;  // how long no challenge costs energy
    Handle<Control>            m_AddEnergyButton;
    float                      m_Seconds = 0;  // since the last update
};
