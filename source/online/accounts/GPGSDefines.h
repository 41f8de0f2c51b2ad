#pragma once

#include <string>
#include <vector>

// The achievements and leaderboards that the platform's game service would know of this game. The ids are issued when the game is
// registered there: content/Settings/GameService.json.
class GPGSDefines
{
public:
    struct Row
    {
        std::string name;  // "achievementDebut", "leaderboardLongestSix"
        std::string id;    // none before the registration
    };

    static const std::vector<Row>& GetAll();
};
