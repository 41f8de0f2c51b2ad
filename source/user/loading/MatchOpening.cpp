/*
 * Gets a match ready in two stages. OnStart prepares tables and settings, each step needing the
 * one before, and stops with a log message if tables are missing; only then does Open wait for the
 * stadium and tell GamePlayController to go on.
 */
#include "user/loading/MatchOpening.h"

#include "core/sound/SoundManager.h"
#include "data/tables/DifficultyTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "match/gameplay/GamePlayController.h"
#include "user/manager/GameManager.h"
#include "user/profile/InternetStatus.h"
#include "user/remote/RemoteTable.h"

namespace
{
// If there is no remote table for the key, the present one stays as it is.
template <class T>
void TakeRemoteTable(const std::string& key, T& table)
{
    if (std::optional<T> fresh = ReadRemoteTable<T>(key))
        table = std::move(*fresh);
}
}

REFLECT(MatchOpening)
{
    HookOrder(-2);  // before GamePlayController, which makes the match when it starts
}

void MatchOpening::OnStart()
{
    GameManager*    game   = GameManager::Instance();
    GameDataReader& tables = GameDataReader::Instance();
    if (!game || (tables.m_allPlayersDetailsDict.empty() && !tables.LoadData()))
        return Log::Error("There is no match: see above what is missing.");
    // Must come before the next step, which chooses tables by the type of match.
    if (!game->GetMatchSettings())
        game->SetUpQuickMatch();
    if (!tables.LoadDataBasedOnMatchType())
        return Log::Error("The match doesn't begin: it has no rules to go by.");
    CountInternetConnection();
    // After the local tables are loaded, so that the remote values have the last word.
    TakeRemoteTable("MLStatsBaseDifficultyData", *tables.m_MLStatsBaseDifficultyData);
    TakeRemoteTable("ForceOutData", *tables.m_ForceOutData);
    StartRoutine(Open());
}

Routine MatchOpening::Open()
{
    const std::string ground = GameManager::Instance()->GetStadiumSceneName();
    // A ground that is already loaded isn't loaded twice; otherwise the loop checks once per pass
    // until it is done.
    if (!Scenes::Get().Find(ground))
    {
        const std::shared_ptr<SceneLoad> load = Scenes::Get().LoadOnTop(ground);
        while (!load->GetIsDone())
            co_await NextPass();
    }
    co_await NextPass();  // until all components of the scene have started, and have added their steps

    SoundManager::Instance().PlaySoundOfCrowd();  // the menu's music fades out under it
    // Looked up only now, after the waits, during which the controller may have come or gone.
    if (GamePlayController* play = GamePlayController::Instance())
        play->OnStadiumLoaded();
}
