#pragma once

#include "engine/Math.h"
#include "presentation/graphs/GraphScreen.h"

#include <vector>

class FlightView;
class TeamSign;
class Toggle;

// Draws every scoring shot of the current innings as a line over the ground, for the whole side or one batsman.
class UIWagonwheel : public GraphScreen
{
    REFLECTED(UIWagonwheel);

protected:
    void OnInitialize() override;
    void FillGraph(const MatchInfo& match, StatsManager& statistics) override;

private:
    void LoadPlayerWagonwheel(std::size_t playerPosition);  // in the order, from 1; 0 is the whole side
    void FillButton(std::size_t button, const std::string& name, const std::string& runs);

    Handle<FlightView>          m_Flights;
    Handle<TeamSign>            m_Team;
    Handle<Text>                txtScoreStats;
    std::vector<Handle<Toggle>> lstWWBtns;
    Handle<Text>                m_RunCount, m_FourCount, m_SixCount;
    Color                       shots1to3Color, shot4Color, shot6Color;
};
