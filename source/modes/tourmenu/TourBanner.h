#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class LeaningSplit;
class TeamSign;
struct _Tour_Prefs;

std::string GetTourTitle(const _Tour_Prefs& tour);  // "ENGLAND TOUR TO INDIA"

// The names of a tour's two sides in their colours.
class TourBanner : public Component
{
    REFLECTED(TourBanner);

public:
    void Show(const _Tour_Prefs& tour);

private:
    Handle<LeaningSplit> m_Split;
    Handle<TeamSign>     m_UserTeam;
    Handle<TeamSign>     m_OpponentTeam;
};
