#include "tools/match/MultiplayerSimulator.h"

#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "engine/Words.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "online/results/MatchVerdict.h"
#include "online/session/MLManager.h"

REFLECT(MultiplayerSimulator)
{
    FIELD(stats_runs);
    FIELD(stats_wickets);
    FIELD(result_type);
    FIELD(result_stats);
    METHOD(SendStats);
    METHOD(SendResult);
    METHOD(EndMatch);
}

namespace
{
// In the order of their enum values
const std::vector<std::string> MatchClaims{ "Won by wickets",      "Lost by wickets",   "Won by runs", "Lost by runs", "Tie",
                                            "Player disconnected", "Opponent has left", "No result" };

void Claim(const char* property, const std::string& json)
{
    if (!MLManager::IsIntanceCreated() || MLManager::Instance().GetClient().GetState() != RoomClient::State::InRoom)
        return Toasts::Raise("Not in Room");
    MLManager::Instance().GetClient().SetPlayerProperties({ { property, json } });
}
}

void MultiplayerSimulator::OnStart()
{
    result_type.Get()->SetOptions(MatchClaims);
}

void MultiplayerSimulator::SendStats()
{
    const auto runs = ReadNumber<int>(stats_runs.Get()->GetText()), wickets = ReadNumber<int>(stats_wickets.Get()->GetText());
    if (runs && wickets)
        Claim("MatchStatistics", WriteJson(MatchStatisticsData{ {}, *runs, *wickets }));
    else
        Toasts::Raise("Type whole numbers of runs and wickets.");
}

void MultiplayerSimulator::SendResult()
{
    if (const auto margin = ReadNumber<int>(result_stats.Get()->GetText()))
        Claim(Protocol::Property::MatchResult,
              WriteJson(MatchResultData{ .matchResult = result_type.Get()->GetChosen(), .endedByStat = *margin }));
    else
        Toasts::Raise("Type the margin as a whole number.");
}

void MultiplayerSimulator::EndMatch()
{
    EventManager::TriggerEvent(GameEvents::SHOW_MULTIPLAYER_GRATIFICATION);
}
