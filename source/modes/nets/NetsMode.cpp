/*
 * Makes the practice mode known to the game and puts its card among the mode entries. Both
 * registrations are constants at namespace scope, so they run during static initialization and
 * need no call. A click on the card runs OpenNets, which sets the match kind, initializes the game
 * and then loads the scene.
 */
#include "engine/time/Clock.h"
#include "match/gameplay/MatchMode.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"

namespace
{
// One ball follows the other, and nothing is scored.
class NetsMode : public MatchMode
{
public:
    ModeFeatures GetFeatures() const override
    {
        return { .hasBook          = false,
                 .isSaved          = false,
                 .hasToss          = false,
                 .hasElevens       = false,
                 .hasReplays       = false,
                 .hasScenes        = false,
                 .hasPlayerScenes  = false,
                 .hasFillUpScenes  = false,
                 .hasTransitions   = false,
                 .hasDrinks        = false,
                 .hasOverEndGraphs = false,
                 .hasScoreCards    = false,
                 .hasResultScreen  = false,
                 .hasMatchRewards  = false,
                 .hasSelections    = false };
    }
};

void OpenNets()
{
    GameManager& game           = *GameManager::Instance();
    // UINetsMenu subtracts this stamp from the real seconds when its menu appears, so both places
    // must read the same clock.
    game.buttonClickedTimeStamp = static_cast<float>(Clock::Get().GetRealSeconds());
    game.SetMatchKind({ .gameMode = Defines::GameMode::NETS });
    game.Initialize(false, {}, true);
    game.LoadLevelAsync(Defines::SceneID::NETS);
}

// Hands over a factory, not a finished mode.
const bool      IsNetsRegistered = RegisterMatchMode(Defines::GameMode::NETS, &std::make_unique<NetsMode>);
const ModeEntry s_Nets({ .card = "Nets", .open = [](Orvel::UI::StateMachine&) { OpenNets(); } });
}
