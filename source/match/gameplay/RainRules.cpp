#include "match/gameplay/RainRules.h"

#include "engine/Random.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"

#include <fmt/format.h>
#include <span>

namespace
{
// How many overs rain may take, by the length of the match.
constexpr int LostOf10[]{ 2, 3, 4 };
constexpr int LostOf20[]{ 2, 3, 4, 5, 6 };
constexpr int LostOf50[]{ 4, 5, 8, 10, 12 };
constexpr int LostOfTest[]{ 10, 15, 25, 30 };

constexpr int   OversOfDarkSky   = 2;     // the sky gets dark so long before the rain
constexpr float EarliestPart     = 0.3f;  // of an innings: earlier rain would mean starting the match again
constexpr float AverageIn50Overs = 245;   // runs

// How much of its strength a side has left after so many wickets, with unlimited overs; later overs are worth less. With these
// numbers the percentages match those that are used for real matches, to within a few tenths.
constexpr std::array<float, 10> StrengthLeft{ 1, 0.885f, 0.761f, 0.631f, 0.5005f, 0.376f, 0.2622f, 0.1644f, 0.0889f, 0.0351f };
constexpr float                 Decay = 0.0275f;

std::span<const int> GetPossibleLosses(const MatchLaws& laws)
{
    if (laws.isTest)
        return LostOfTest;
    switch (laws.overs)
    {
    case 10: return LostOf10;
    case 20: return LostOf20;
    case 50: return LostOf50;
    default: return {};
    }
}

void ScheduleInTest(DuckLewis_Prefs& rain, int lostOvers, int oversInASession, Random& random)
{
    rain.DLSuspensionType         = DLSuspensionTypes::kSuspensionDuringTestMatch;
    rain.oversToReduceInTestMatch = lostOvers;
    // In the middle of a session, however short, and never in the last one. In a session of 30 overs that is over 10 to 24.
    rain.triggerRainEffectAtOver         = random.Int(oversInASession / 3, std::max(oversInASession * 5 / 6, 2));
    rain.triggerRainInTestMatchAtSession = random.Int(0, Defines::testDays * Defines::testSessionsInADay - 1);
}

void ScheduleInInnings(DuckLewis_Prefs& rain, int lostOvers, int overs, Random& random)
{
    const float earliest         = EarliestPart * static_cast<float>(overs);
    const int   left             = overs - lostOvers;
    int         over             = static_cast<int>(std::ceil(random.Float(earliest, static_cast<float>(overs))));
    const bool  isBetweenInnings = over + 1 == overs;
    if (!isBetweenInnings && over + 1 >= left)
        over = random.Int(static_cast<int>(earliest), left - 1);

    rain.DLSuspensionType =
        isBetweenInnings ? DLSuspensionTypes::kDelayToStartSecondInning : DLSuspensionTypes::kSuspensionDuringMidFirstInning;
    rain.triggerRainEffectAtOver  = over;
    rain.revisedOversFirstInning  = isBetweenInnings ? overs : left;
    rain.revisedOversSecondInning = left;
}

// Balls bowled in the innings or session in which rain is due; none in any other.
std::optional<int> GetBallsTowardsRain(const MatchInfo& match)
{
    if (match.rain.triggerRainEffectAtOver == 0)
        return {};
    if (!match.laws.isTest)
        return match.currentInningsIndex == 0 ? std::optional(match.GetInnings().TeamBallsFaced) : std::nullopt;
    return match.sessionCount == match.rain.triggerRainInTestMatchAtSession
               ? std::optional(match.getTotalBallsBowled() - match.ballsAtSessionChanged)
               : std::nullopt;
}
}

void SetRainSchedule(MatchInfo& match, int percent, Random& random)
{
    match.rain                        = {};
    const std::span<const int> losses = GetPossibleLosses(match.laws);
    if (losses.empty() || random.Int(0, 100) >= percent)
        return;

    const int lostOvers = losses[static_cast<std::size_t>(random.Int(0, static_cast<int>(losses.size())))];
    if (match.laws.isTest)
        ScheduleInTest(match.rain, lostOvers, match.laws.GetOversInASession(), random);
    else
        ScheduleInInnings(match.rain, lostOvers, match.laws.overs, random);
}

Weather GetWeather(const MatchInfo& match)
{
    const std::optional<int> balls = GetBallsTowardsRain(match);
    const int                due   = match.rain.triggerRainEffectAtOver * BallsPerOver;
    if (!balls || *balls < due - OversOfDarkSky * BallsPerOver)
        return Weather::Clear;
    if (*balls < due)
        return Weather::DarkSky;
    return *balls >= due + BallsPerOver || isInningsCompleted(match) ? Weather::Suspension : Weather::Rain;
}

void SuspendPlay(MatchInfo& match)
{
    DuckLewis_Prefs& rain = match.rain;
    if (rain.isDLInEffect)
        return;

    // After stumps there is no play anyway, so rain in the evening costs at most the rest of the day. No rain costs more than the
    // rest of the match.
    if (match.laws.isTest)
    {
        const bool isEvening          = (match.sessionCount + 1) % Defines::testSessionsInADay == 0;
        const int  ofSession          = (match.getTotalBallsBowled() - match.ballsAtSessionChanged) / BallsPerOver;
        const int  left               = isEvening ? match.laws.GetOversInASession() - ofSession
                                                  : match.laws.GetOversInAMatch() - match.getTotalOversBowled();
        rain.oversToReduceInTestMatch = std::max(std::min(left, rain.oversToReduceInTestMatch), 0);
    }

    // From here on the lost overs count as bowled.
    rain.isDLInEffect                     = true;
    rain.team1WicketsLostDuringSuspension = match.GetInnings().TeamWickets;
    rain.team1OversDuringSuspension       = match.GetInnings().TeamBallsFaced / BallsPerOver;
}

bool GetIsEndedByRain(const MatchInfo& match)
{
    return match.laws.isTest && match.rain.isDLInEffect && GetWeather(match) == Weather::Suspension && GetBallsLeft(match) <= 0;
}

void ResumePlay(MatchInfo& match)
{
    match.rain.triggerRainEffectAtOver = 0;
}

float GetDLResourcePercentage(int overs, int wickets)
{
    if (overs <= 0 || wickets < 0 || wickets >= static_cast<int>(StrengthLeft.size()))
        return 0;
    const auto getRuns = [](float left, int during) {
        return left * (1 - std::exp(-Decay * static_cast<float>(during) / left));
    };
    return 100 * getRuns(StrengthLeft[static_cast<std::size_t>(wickets)], overs) / getRuns(StrengthLeft[0], 50);
}

int GetRevisedScore(const MatchInfo& match)
{
    const DuckLewis_Prefs& rain   = match.rain;
    const auto             score  = static_cast<float>(match.inningsData[0].TotalRuns);
    const float            whole  = GetDLResourcePercentage(match.laws.overs, 0);
    const float            second = GetDLResourcePercentage(rain.revisedOversSecondInning, 0);
    if (rain.DLSuspensionType == DLSuspensionTypes::kDelayToStartSecondInning)
        return static_cast<int>(std::ceil(second / whole * score));
    if (rain.DLSuspensionType != DLSuspensionTypes::kSuspensionDuringMidFirstInning)
        return match.inningsData[0].TotalRuns;

    // The first side batted as if it had all its overs, while the second knows its shorter innings. So the target is raised.
    const int   bowled  = rain.team1OversDuringSuspension;
    const int   wickets = rain.team1WicketsLostDuringSuspension;
    const float lost    = GetDLResourcePercentage(match.laws.overs - bowled, wickets) -
                       GetDLResourcePercentage(rain.revisedOversFirstInning - bowled, wickets);
    const float first = whole - lost;
    return static_cast<int>(std::ceil(score + std::max(second - first, 0.0f) * AverageIn50Overs / 100));
}

std::string GetDLSSuspensionText(const MatchInfo& match)
{
    const DuckLewis_Prefs& rain = match.rain;
    if (rain.DLSuspensionType == DLSuspensionTypes::kNone)
        return {};
    if (rain.DLSuspensionType == DLSuspensionTypes::kSuspensionDuringTestMatch)
        return fmt::format("MATCH INTERRUPTED DUE TO RAIN, OVERS LOST: {}.", rain.oversToReduceInTestMatch);
    if (match.currentInningsIndex > 0 || isInningsCompleted(match))
        return fmt::format("INNINGS ADJUSTED DUE TO WEATHER, TARGET: {} RUNS IN {} OVERS (DLS Method).",
                           GetRevisedScore(match) + 1, rain.revisedOversSecondInning);
    return fmt::format("INNINGS ADJUSTED DUE TO WEATHER, OVERS REDUCED TO {} (DLS Method).", rain.revisedOversSecondInning);
}
