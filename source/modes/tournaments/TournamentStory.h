#pragma once

#include "core/defines/SceneDefines.h"
#include "core/defines/TournamentType.h"

#include <functional>
#include <vector>

class GamePlayController;

// Scenes that tell a story between the screens of a tournament. Define one in a .cpp file of the story:
//
//     const TournamentStory s_WorldCup({ .types = { TournamentType::WORLD_CUP_2023 }, .onEntered = &OpenRoundTable });
//
// Each function may open scenes of its own, which load `next` in the end, and returns true. If it returns false, the tournament
// loads `next` itself. Everything is saved before, so nothing is lost if the player leaves a story.
class TournamentStory
{
public:
    using Tell = std::function<bool(Defines::SceneID next)>;

    struct Plan
    {
        std::vector<TournamentType> types;

        Tell onEntered;      // team and settings are chosen and paid; called again on each return
        Tell onSquadChosen;  // the match comes next

        std::function<void()> onHomeOpened;  // the home screen opens between two matches

        // For a tournament that doesn't begin with the choice of team and settings: the player wants a new run.
        std::function<void()> onNewWanted;

        // In the match scene: add a press conference to Stage::MatchEnd here.
        std::function<void(GamePlayController&)> onMatchJoined;
    };

    explicit TournamentStory(Plan plan);

    static const Plan* Find(TournamentType type);  // null: this tournament has no story
};
