#pragma once

#include <string>
#include <vector>

// The game's achievements and leaderboards on the platform's game service. Their ids are issued when the game is registered
// there: content/Settings/GameService.json.
class GPGSDefines
{
public:
    struct Row
    {
        std::string name;  // "achievementDebut", "leaderboardLongestSix"
        std::string id;    // empty before the registration
    };

    static const std::vector<Row>& GetAll();
};
