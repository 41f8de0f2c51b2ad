/*
 * Loads a timeline by name, casts its actors and plays it on the Director of the same GameObject.
 * PlayTimeLineAnimation first clears the previous scene with ForceSkipAnimation, then prepares
 * visibility, director, cast and props before anything moves. ShowOneShot can afterwards narrow
 * the playing timeline to one of its shots.
 */
#include "presentation/cutscenes/TimeLineManager.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/animation/Director.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "match/batting/BatsmanController.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/cutscenes/TimelineObjects.h"
#include "presentation/cutscenes/TimelineSignals.h"
#include "user/manager/GameManager.h"

REFLECT(TimeLineManager)
{}

namespace
{
// Online all players see the first take.
int ChooseTake(const Timeline& timeline)
{
    const GameManager* game = GameManager::Instance();
    // The upper bound is exclusive, as in ShowOneShot, where the result is used as an index.
    return game && game->IsSinglePlayer() ? Random::Other().Int(0, timeline.GetTakeCount()) : 0;
}

// A see-through camera may have been used for the last ball.
void MakeEverybodySolid(const GamePlayController& play)
{
    if (UmpireController* umpires = play.GetUmpireController())
        umpires->setBowlerEndUmpireTransperant(false);
    if (KeeperController* keeper = play.GetKeeperController())
        keeper->SetMaterialsForKeeper(false);
    if (BatsmanController* batsmen = play.GetBatsmanController())
        batsmen->setMaterialsForOnStrikeBatsman(false, 1);
}
}

// Created at the first call, so the controller can add its listeners before any scene has played.
Director& TimeLineManager::GetDirector() const
{
    return GetGameObject().GetOrAdd<Director>();
}

bool TimeLineManager::PlayTimeLineAnimation(std::string_view name, bool isMirrored, const CastCall& call)
{
    // Comes before the checks, so the previous scene is gone even if this one can't be loaded.
    ForceSkipAnimation();
    const GamePlayController* play     = GamePlayController::Instance();
    const auto                timeline = Resources::Get().Load<Timeline>("CutScenes/" + std::string(name));
    if (!play || !timeline || timeline->shots.empty())
    {
        Log::Warning("The cut scene " + std::string(name) + " is missing or has no shots. Play goes on without it.");
        return false;
    }

    // An actor who was hidden for the last camera may have a role now.
    play->GetVisibility().RestoreAll();
    // Hidden in the name of this component, so that ForceSkipAnimation can give back just this. It
    // must follow RestoreAll, which would undo it.
    play->GetVisibility().Hide(*this, Sight::ForFillUpCams);
    MakeEverybodySolid(*play);

    Director& director = GetDirector();
    director.SetTimeline(timeline);
    director.SetMirrored(isMirrored);
    director.SetTake(ChooseTake(*timeline));
    // The cast is made only after timeline, mirroring and take are set on the director that it
    // receives.
    m_Cast = std::make_unique<CutSceneCast>(*play, director, call);
    DressProps(director, *play, call.subjectId);
    director.Play();
    return true;
}

// Online all players see the first shot.
void TimeLineManager::ShowOneShot()
{
    constexpr double ShortestSeconds = 1.8;

    const GameManager*                     game     = GameManager::Instance();
    Director&                              director = GetDirector();
    const double                           end      = director.GetTimeline()->seconds;
    // The first shot is in the list whatever its length, so there is something to choose. Later
    // ones need 1.8 seconds: with shots ending at 3, 4 and 7, the choice is between 0 to 3 and 4
    // to 7. The loop stops once a shot ends at the end of the timeline.
    std::vector<std::pair<double, double>> shots{ { 0, director.GetEndOfShot(1) } };
    for (int number = 2; director.GetEndOfShot(number - 1) < end; ++number)
        if (const std::pair shot(director.GetEndOfShot(number - 1), director.GetEndOfShot(number));
            shot.second - shot.first >= ShortestSeconds)
            shots.push_back(shot);
    const int chosen         = game && game->IsSinglePlayer() ? Random::Other().Int(0, static_cast<int>(shots.size())) : 0;
    const auto [from, until] = shots[static_cast<std::size_t>(chosen)];
    director.PlayPart(from, until);
}

// Also harmless in effect when nothing plays, as each step then finds nothing to take back. The
// director gives up the timeline before the cast is destroyed, so no scene is playing when the
// roles end.
void TimeLineManager::ForceSkipAnimation()
{
    GetDirector().SetTimeline(nullptr);
    m_Cast.reset();
    if (TimelineSignals* signals = GetComponent<TimelineSignals>())
        signals->PutBack();
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Restore(*this);
}
