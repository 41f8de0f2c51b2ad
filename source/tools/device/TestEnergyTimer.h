#pragma once

#include "core/timers/TimedProperty.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;

// Shows energy that refills by itself, and the clock behind it.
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
    bool                    m_HasTime = false;  // the clock is set
};
