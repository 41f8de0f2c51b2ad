#pragma once

#include <string>
#include <vector>

class MatchInfo;
struct CutSceneStart;
struct partnerShipData;

// What the broadcast caption over a cut scene says. UIPlayerInfo draws it.
struct Caption
{
    struct Line
    {
        std::string title;
        std::string detail;
    };
    struct Number
    {
        std::string label;
        std::string value;
        float       rating = -1;  // 0 to 1: drawn as a bar too
    };

    int                 team     = -1;  // its crest and colour
    int                 playerId = -1;  // his portrait, in place of the crest
    std::string         icon;           // in their place, for what concerns no team
    std::string         heading;
    std::vector<Line>   lines;    // side by side, two at most. None: there is no caption.
    std::vector<Number> numbers;  // four at most
    bool                isDuck          = false;
    bool                showsDifficulty = false;
};

// The book already holds the ball that led to the scene. `stand` is the current partnership.
Caption MakeCaption(const MatchInfo& match, const CutSceneStart& scene, const partnerShipData& stand);

Caption MakePlayerOfTheMatchCaption(const MatchInfo& match);
