/*
 * Prepares a match in two parts. OnStart makes sure that there are tables, settings and rules, in
 * this order, and stops with an error if the tables or the rules can't be loaded. Then a routine
 * waits for the stadium, changes the sound from menu to crowd and hands over to
 * GamePlayController.
 */
#include "match/gameplay/MatchOpening.h"

#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "match/gameplay/GamePlayController.h"
#include "presentation/stadium/Stadium.h"
#include "user/manager/GameManager.h"

REFLECT(MatchOpening)
{
    HookOrder(-2);  // the match is made when its controller starts
}

void MatchOpening::OnStart()
{
    GameManager*    game   = GameManager::Instance();
    GameDataReader& tables = GameDataReader::Instance();
    // The tables are loaded only if they are still empty, as when this scene was started by
    // itself.
    if (!game || (tables.m_allPlayersDetailsDict.empty() && !tables.LoadData()))
        return Log::Error("There is no match: see above what is missing.");
    if (!game->matchSettings)
        game->SetUpQuickMatch();
    if (!tables.LoadDataBasedOnMatchType())
        return Log::Error("The match doesn't begin: it has no rules to go by.");
    StartRoutine(Open());
}

Routine MatchOpening::Open()
{
    // A stadium that is already there is kept, so a second one isn't loaded on top of it.
    if (!GameObject::FindFirst<Stadium>())
        Scenes::Get().LoadOnTop(GameManager::Instance()->GetStadiumSceneName());
    // The controller may be told only once the stadium can be found, so the routine waits here
    // however long loading takes.
    co_await Until([] { return GameObject::FindFirst<Stadium>() != nullptr; });

    SoundManager::Instance().StopMainMenuSound();
    SoundManager::Instance().PlaySoundOfCrowd();
    if (GamePlayController* play = GamePlayController::Instance())
        play->OnStadiumLoaded();
}
