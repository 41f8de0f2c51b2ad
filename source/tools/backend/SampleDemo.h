#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class InputField;
class Slider;
class Text;

// Tests the kit's network checker, and shows its results.
class SampleDemo : public Component
{
    REFLECTED(SampleDemo);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnClick_NetwortTest_Start();
    void OnClick_NetwortTest_Stop();

    Handle<InputField> m_InputIpAddress;
    Handle<Slider>     m_SliderLatency, m_SliderInterval;  // in milliseconds and seconds
    Handle<Text>       m_LatencyText, m_IntervalText, m_StatusText, m_NetworkChangeText;
    float              m_Seconds  = 0;  // the time of the last reply
    bool               m_IsTestOn = false;
};
