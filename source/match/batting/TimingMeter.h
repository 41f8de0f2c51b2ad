#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Text;
class UiRect;
struct SwingVerdict;
struct TimingMeterMod_ML;
struct TimingMeter_ML;

// The bar that shows the timing, from early to late. Its marker moves while the ball comes, and stops where the shot was
// played.
class TimingMeter : public Component
{
    REFLECTED(TimingMeter);

public:
    void ShowZones(const TimingMeter_ML& zones, const TimingMeterMod_ML* modifier);
    void ShowMarker(float part);                    // 1 is the early end, -1 the late one
    void ShowVerdict(const SwingVerdict& verdict);  // marks the zone, which has a name of its own, so it needs no words

private:
    std::vector<Handle<UiRect>> m_Zones;  // from early to late
    Handle<UiRect>              m_TimingBall;
    Handle<GameObject>          m_Names, m_InGreen;
    Handle<Text>                m_Verdict;
    float                       m_GreenFrom = 0, m_GreenTo = 0;  // the marker's range in which the shot is in the green
};
