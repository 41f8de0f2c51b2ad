#pragma once

#include <string_view>

class ModelPicture;
struct PlayerDetails;
struct TeamInfo;

// Takes a new picture of a whole player, in his team's kit and with its bat. `models` is a template whose player is called
// "Wearer", like UI/Pictures/ReadyBatsman.
void PosePlayer(ModelPicture& picture, std::string_view models, const PlayerDetails& player, const TeamInfo& team,
                bool isInWhites);
