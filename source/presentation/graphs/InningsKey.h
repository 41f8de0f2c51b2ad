#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string_view>

class Image;
class MatchInfo;
class TeamSign;
class Text;

// In every graph the user's side is blue and the other orange; the second innings of a side in a Test is paler.
Color GetInningsColor(const MatchInfo& match, int innings);

// Explains the colour of an innings in a chart, with the side and its score.
class InningsKey : public Component
{
    REFLECTED(InningsKey);

public:
    void Show(const MatchInfo& match, int innings, std::string_view score);

private:
    Handle<TeamSign> m_Team;
    Handle<Image>    m_Swatch;
    Handle<Text>     m_Score;
};
