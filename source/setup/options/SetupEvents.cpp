/*
 * Builds the analytics events of the match set-up from the state held by GameManager and passes
 * them to AnalyticsEvent. ReportMatchStart picks between a tournament event and one named after
 * the mode. The unlock and rent events go through SendUnlock and SendRent, which add the mode's
 * labels. Values are sent as a plain list without names, so their order and number are part of
 * each event's format.
 */
#include "setup/options/SetupEvents.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/TournamentData.h"
#include "engine/ui/text/Utf8.h"
#include "setup/teams/MatchDraft.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

namespace SetupEvents
{
namespace
{
using Tail = AnalyticsEvent::Tail;

// The labels differ by event family: unlock events send mode, rent events send rent, and the match
// start builds its name from event. An empty label is sent as it is.
struct ModeLabels
{
    const char* event;  // the start of the events' names
    const char* rent;
    const char* mode;
};

// The order of the tests matters. Super over and legend mode are also not QUICK_MATCH, so after
// the third test they would be labelled as tournaments. The match type is looked at only for a
// quick match, so a Test inside a tournament keeps the tournament labels.
ModeLabels GetModeLabels()
{
    const GameManager& game = *GameManager::Instance();
    if (game.GetGameMode() == Defines::GameMode::SUPER_OVER)
        return { "super_over", "Super_Over", "" };
    if (game.GetGameMode() == Defines::GameMode::LEGEND_MODE)
        return { "", "Tournament", "LegendMode" };
    if (game.GetGameMode() != Defines::GameMode::QUICK_MATCH)
        return { "tournament_match", "Tournament", "Tournament" };
    if (game.GetMatchType() == Defines::MatchType::TEST_MATCH)
        return { "test_match", "Test_Match", "TestMatch" };
    return { "quick_match", "Quick_Match", "QuickMatch" };
}

std::string GetCurrentMatchNumber()
{
    return std::to_string(GameManager::Instance()->GetMatchEntry().currentMatchNumber);
}

// A stadium number that isn't found is reported as empty text, so the event still goes out with
// all its places filled.
std::string GetReportedGround(const MatchSettings& match)
{
    const StadiumData* ground = GameManager::Instance()->GetStadimData(static_cast<StadiumTags>(match.stadium));
    return ground ? ground->stadiumDescription : "";
}

// Mode 0 is the morning; every other mode is reported as night.
std::string GetReportedTime(const MatchSettings& match)
{
    return match.stadiumMode == 0 ? "MORNING" : "NIGHT";
}

// The ground is always "MANNUAL": it is the fixture's, and never drawn at random.
void ReportTournamentMatchStart(const MatchSettings& match)
{
    AnalyticsEvent&       analytics = AnalyticsEvent::Instance();
    // The row supplies the entry costs for the sink slots. If there is none, an empty list is
    // passed and the event is still sent.
    const TournamentData* row =
        GameDataReader::Instance().GetTournamentData(GameManager::Instance()->GetMatchKind().tournamentType);
    // The empty text holds the sixth place, where the other matches send their entry coins, so
    // that ground, time, pitch and rain stay in the same places in both events.
    analytics.Send("tournament_match_start",
                   { analytics.GetMatchContext(), analytics.GetFixture(), match.difficulty, "MANNUAL",
                     std::to_string(match.overs), "", GetReportedGround(match), GetReportedTime(match), ToText(match.pitchType),
                     std::to_string(match.weatherCondition) },
                   Tail::Full, analytics.GetRewardSlots("sink|", row ? row->entryConditions : std::vector<ItemAttributes>()));
}

// The price decides the form. Without one, the event says "watch_ad" and has no sink slots. With
// 50 gems, it says "currency" and "Gems|50", and the same price goes into the slots as spent.
void SendUnlock(std::string_view event, const std::string& subject, const std::optional<ItemAttributes>& price)
{
    AnalyticsEvent& analytics = AnalyticsEvent::Instance();
    if (!price)
        return analytics.Send(event, { subject, GetModeLabels().mode, "watch_ad" }, Tail::Full);
    analytics.Send(event, { subject, GetModeLabels().mode, "currency", fmt::format("{}|{}", price->subType, price->value) },
                   Tail::Full, analytics.GetRewardSlots("sink|", { *price }));
}

// Shared by the click and its result, so that both carry the same values and can be matched by
// stadium and action.
void SendRent(std::string_view event, StadiumTags stadium, const std::string& action)
{
    AnalyticsEvent::Instance().Send(event, { AnalyticsEvent::GetMatchNumber(), GetModeLabels().rent, ToText(stadium), action },
                                    Tail::Full);
}
}

// GameManager must already hold the match settings and both teams, as they are used here without a
// check. The draft adds the eleven, how it was selected, and whether it has a guest star.
void ReportMatchStart(const MatchDraft& draft, int entryCoins)
{
    AnalyticsEvent&      analytics = AnalyticsEvent::Instance();
    const GameManager&   game      = *GameManager::Instance();
    const MatchSettings& match     = *game.GetMatchSettings();
    const std::string&   user      = game.GetTeamInfo(game.GetMatchEntry().userTeam)->m_DisplayName;
    const std::string&   opponent  = game.GetTeamInfo(game.GetMatchEntry().opponentTeam)->m_DisplayName;
    const std::string    selection = draft.isAutoSelected ? "auto" : "mannual";

    std::vector<std::string> names;
    // The eleven holds places in the squad, not players; the names are sent in the order of the
    // eleven.
    for (const int place : draft.user.eleven)
        names.push_back(draft.user.GetPlayer(place).Name);
    // Tournaments leave here with their own start event and a selection in capitals, "AUTO"
    // instead of "auto". The coin fee and the guest star event below are for the other matches.
    if (game.isTournament())
    {
        analytics.QuickTestBattingOrderAnalytics(analytics.GetFixture(), match.difficulty, names, Utf8::ToUpper(selection));
        return ReportTournamentMatchStart(match);
    }
    analytics.QuickTestBattingOrderAnalytics(user + "vs" + opponent, match.difficulty, names, selection);

    if (game.GetMatchType() != Defines::MatchType::TEST_MATCH)
        analytics.OnSelectionOfBuffQM();
    // The fee is sent twice: as text among the values, and as an amount spent in the sink slots.
    const ItemAttributes fee{ .type = ItemType::Wallet, .subType = "Coins", .value = entryCoins };
    // The name follows the mode, such as "test_match_start" for a Test. The teams are joined with
    // " vs " here, but without spaces in the batting order and guest star events.
    analytics.Send(fmt::format("{}_start", GetModeLabels().event),
                   { GetCurrentMatchNumber(), user + " vs " + opponent, match.difficulty, "mannual",
                     std::to_string(match.overs), std::to_string(entryCoins), GetReportedGround(match), GetReportedTime(match),
                     ToText(match.pitchType), std::to_string(match.weatherCondition), user, opponent, selection },
                   Tail::Full, analytics.GetRewardSlots("sink|", { fee }));
    // Sent whether or not there is a guest star: "cancel" stands for a team without one.
    analytics.Send("get_elvane",
                   { AnalyticsEvent::GetMatchNumber(), user + "vs" + opponent, match.difficulty, "UITeamSelection",
                     draft.user.hasGuestStar ? "watch_ad" : "cancel" },
                   Tail::Full);
}

// The subject is the match number here, while a ground's unlock sends the stadium in that place.
void OnProcamPurchaseEvent(const std::optional<ItemAttributes>& price)
{
    SendUnlock("procam_purchase", AnalyticsEvent::GetMatchNumber(), price);
}

void OnStadiumRentBuyClick(StadiumTags stadium, const std::string& action)
{
    SendRent("Rent_Stadium", stadium, action);
}

void OnStadiumRentBuyClickResult(StadiumTags stadium, const std::string& action)
{
    SendRent("Rent_Stadium_Result", stadium, action);
}

void OnStadiumPurchase(StadiumTags stadium, const std::optional<ItemAttributes>& price)
{
    SendUnlock("qm_stadium_unlock", ToText(stadium), price);
}
}
