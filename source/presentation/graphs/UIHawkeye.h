#pragma once

#include "engine/Math.h"
#include "presentation/graphs/GraphScreen.h"

#include <vector>

class FlightView;
struct HawkEyeData;

// Shows the deliveries of this over again as coloured lines in slow motion, while the camera moves along the pitch.
class UIHawkeye : public GraphScreen
{
    REFLECTED(UIHawkeye);

protected:
    void FillGraph(const MatchInfo& match, StatsManager& statistics) override;

private:
    Color GetColorOf(const HawkEyeData& ball) const;
    void  FillRow(GameObject& row, const HawkEyeData& ball) const;

    Handle<FlightView>              m_Flights;
    Handle<Text>                    m_BowlerName;
    std::vector<Handle<GameObject>> m_Balls;  // a row for each ball

    // Colours for no run, one, two or three, four, more, and a wicket
    Color m_HawkeyeCol1, m_HawkeyeCol2, m_HawkeyeCol3, m_HawkeyeCol4, m_HawkeyeCol6, m_HawkeyeColOut;
};
