#pragma once

#include <memory>
#include <string>
#include <vector>

class MatchInfo;
struct CutSceneStart;
struct Sprite;
struct partnerShipData;

// The content of a caption over a cut scene. UIPlayerInfo draws it.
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

    int                 team     = -1;  // shows the team's crest and colour
    int                 playerId = -1;  // shows the player's portrait, with a small crest
    std::string         icon;           // used for captions that aren't about a team
    std::string         heading;
    std::vector<Line>   lines;    // side by side, two at most. Empty: no caption
    std::vector<Number> numbers;  // four at most

    std::shared_ptr<Sprite> trophy;  // that was won
    bool                    isDuck          = false;
    bool                    isOfGuestStar   = false;  // on a golden band
    bool                    showsDifficulty = false;
};

// `match` already includes the ball that led to the scene. `stand` is the current partnership.
Caption MakeCaption(const MatchInfo& match, const CutSceneStart& scene, const partnerShipData& stand);

Caption MakePlayerOfTheMatchCaption(const MatchInfo& match);
