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

// As score boards have it. Empty for no team.
std::string GetTeamTitle(int team);         // "NEW ZEALAND"
std::string GetTeamAbbreviation(int team);  // "NZ"

std::optional<Color> GetTeamColor(int team);
void                 ShowCrest(const Handle<Crest>& crest, int team);
void                 ShowCrest(const Handle<Crest>& crest, const TeamInfo& team);

// The team's colour, dark enough for white words.
Color GetTeamBackdrop(int team);

// Shows whose side something is, by whatever it has: a crest, a name, a surface in the team's colour.
class TeamSign : public Component
{
    REFLECTED(TeamSign);

public:
    void Show(int team);

private:
    Handle<Crest> m_Crest;
    Handle<Text>  m_TeamName;
    Handle<Image> m_TeamColor;  // white words stand on it
};
