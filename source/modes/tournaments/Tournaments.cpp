#include "modes/tournaments/Tournaments.h"

#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/OtherFixtures.h"
#include "modes/tournaments/Results.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(Tournaments)
{}

TournamentProgressionData& Tournaments::Get(TournamentType type)
{
    const auto [entry, isNew]         = m_Records.try_emplace(type);
    TournamentProgressionData& record = entry->second;
    if (isNew)
        record = GamePrefsManager::Instance()
                     .Load<TournamentProgressionData>({ .customName = ToText(type) })
                     .value_or(TournamentProgressionData());
    record.tournamentType = type;
    return record;
}

TournamentProgressionData& Tournaments::GetCurrent()
{
    return Get(GameManager::Instance()->tournamentType);
}

bool Tournaments::Save(TournamentType type)
{
    return GamePrefsManager::Instance().Save(Get(type), { .customName = ToText(type) });
}

void Tournaments::setTournamentType(TournamentType type, const TournamentConfig* config)
{
    GameManager& game = *GameManager::Instance();
    game.SetGameMode(Defines::GameMode::TOURNAMENT);
    game.SetMatchType(Defines::MatchType::NORMAL);
    game.tournamentType = type;
    if (!GetRun())
        ResetTournamentPrefs(config);
}

void Tournaments::ResetTournamentPrefs(const TournamentConfig* config)
{
    TournamentProgressionData& record = GetCurrent();
    if (const TournamentData* row = GameDataReader::Instance().GetTournamentData(record.tournamentType); !config && row)
        config = &row->config;
    if (!config)
        return Log::Error(fmt::format("No tournament begins: {} has no row in TournamentData.", ToText(record.tournamentType)));

    record.tournamentPrefs             = TournamentFactory::Initialize(*config);
    record.tournamentPrefs->startTicks = Clock::Get().GetUtcTicks();
    record.isTournamentFinished        = false;
    record.isStarted                   = false;
}

bool Tournaments::startTournament(std::vector<TournamentFactory::Match> given)
{
    TournamentPrefs* run = GetRun();
    if (!run || run->userTeam < 0)
        return false;
    if (run->fixtures.empty())
        TournamentFactory::MakeFixtures(*run, std::move(given));

    const bool canGoOn = TournamentFactory::decideNonUserWinner(*run, GameManager::Instance()->GetTeams(), Random::Other());
    if (!canGoOn)
        Log::Error(run->name + " can't go on: its stages don't fit together.");
    if (TournamentFactory::GetIsFinished(*run) && !GetCurrent().isTournamentFinished)
        FinishRun();
    return Save(GetCurrent().tournamentType) && canGoOn;
}

bool Tournaments::hasTournamentStarted()
{
    const TournamentPrefs* run = GetRun();
    return run && !run->fixtures.empty() && run->userTeam >= 0;
}

std::vector<ItemAttributes> Tournaments::ClaimPrize(TournamentType type)
{
    TournamentProgressionData& record = Get(type);
    if (record.duePrize.empty() || !record.tournamentPrefs)
        return {};

    // The profile remembers the run, so a kill between the two saves pays nothing twice.
    const std::string key    = fmt::format("cup/{}/{}", ToText(type), record.tournamentPrefs->startTicks);
    const bool        isPaid = PurchaseManager::Instance().GiveOnce(key, record.duePrize);
    if (!isPaid && !PurchaseManager::Instance().GetWasGiven(key))
        return {};
    const std::vector<ItemAttributes> prize = std::exchange(record.duePrize, {});
    Save(type);
    return isPaid ? prize : std::vector<ItemAttributes>();
}
