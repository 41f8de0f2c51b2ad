#pragma once

#include "core/timers/TimedProperty.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;

// Energy that refills by itself, and the clock by which it does.
class TestEnergyTimer : public Component
{
    REFLECTED(TestEnergyTimer);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ConsumeEnergy();

    Handle<Text> m_TextValue, m_TextTimer, m_TimeText;

    TimeWork::TimedProperty m_EnergyValue;
};
