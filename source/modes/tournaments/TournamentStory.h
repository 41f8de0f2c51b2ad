#pragma once

#include "core/defines/SceneDefines.h"
#include "core/defines/TournamentType.h"

#include <functional>
#include <vector>

class GamePlayController;

// What a tournament tells between its screens. Define one in a .cpp file of the story:
//
//     const TournamentStory s_WorldCup({ .types = { TournamentType::WORLD_CUP_2023 }, .onEntered = &OpenRoundTable });
//
// Each call may lead the player to scenes of its own, which then load `next`, and returns true. With false the tournament loads
// `next` itself. All is saved before: a story that is broken off costs nothing.
class TournamentStory
{
public:
    using Tell = std::function<bool(Defines::SceneID next)>;

    struct Plan
    {
        std::vector<TournamentType> types;

        Tell onEntered;  // team and settings are chosen and paid; the tournament's home comes next. Asked again on each return
        Tell onSquadChosen;  // the match comes next

        std::function<void()> onHomeOpened;  // between two matches

        // The player wants a new run: for a tournament that doesn't begin with the choice of team and settings.
        std::function<void()> onNewWanted;

        // In the match scene: the place to hang a press conference on Stage::MatchEnd.
        std::function<void(GamePlayController&)> onMatchJoined;
    };

    explicit TournamentStory(Plan plan);

    static const Plan* Find(TournamentType type);  // none: it has no story
};
