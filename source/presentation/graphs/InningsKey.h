#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string_view>

class Image;
class MatchInfo;
class TeamSign;
class Text;

// The user's side is blue in every graph and the other orange; a side's second innings of a Test is paler.
Color GetInningsColor(const MatchInfo& match, int innings);

// Tells which innings a colour of a chart stands for: the side and its score.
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
