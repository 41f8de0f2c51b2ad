#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "match/cast/MatchTeams.h"

#include <optional>
#include <string>

class Crest;
class Image;
class Text;
struct TeamInfo;

// Names for the score boards. Empty without a team.
std::string GetTeamTitle(int team);  // "NEW ZEALAND"
std::string GetTeamTitle(const TeamInfo& team);
std::string GetTeamAbbreviation(int team);  // "NZ"

std::optional<Color> GetTeamColor(int team);
void                 ShowCrest(const Handle<Crest>& crest, int team);
void                 ShowCrest(const Handle<Crest>& crest, const TeamInfo& team);

// The team's colour, darkened if necessary so that white text is readable on it.
Color GetTeamBackdrop(int team);

// Shows a team in up to three ways: as a crest, a name, or a surface in its colour.
class TeamSign : public Component
{
    REFLECTED(TeamSign);

public:
    void Show(int team);

private:
    Handle<Crest> m_Crest;
    Handle<Text>  m_TeamName;
    Handle<Image> m_TeamColor;        // a background for white text
    bool          m_IsShort = false;  // "NZ"
};
