/*
 * Bakes one table of career statistics per format. BakeCareers finds the format by the name of the
 * table, goes through the squads and gives each new player to Bat and, if he has any bowling
 * skill, to Bowl. Both add to the same PlayerStatData and take MatchesPlayed from it, so that has
 * to be set before them. Each player has a generator of his own, so his numbers don't depend on
 * who came before him.
 */
#include "baker/TableFile.h"
#include "core/defines/MatchLaws.h"
#include "data/tables/PlayerDetails.h"
#include "engine/Random.h"
#include "match/statistics/PlayerStatData.h"

#include <set>

// Creates the career statistics of every player from his ratings. Careers are simulated innings by innings, so that highest
// score, hundreds and average match each other.
namespace
{
// The results of the world's best players in this format.
struct Format
{
    std::string_view table;
    bool             isTest;
    int              mostMatches;
    float            inningsPerMatch;
    float            runsAnInnings;
    float            runsPerBall;  // of an average hitter
    int              ballsToBowl;  // per match
    float            runsAnOver;   // runs that he concedes per over
    float            ballsPerWicket;
};
constexpr Format Formats[]{
    { "Data/TestMatch", true, 110, 1.7f, 52, 0.52f, 210, 2.8f, 48 },
    { "Data/ODIMatch", false, 180, 0.9f, 50, 0.88f, 54, 4.7f, 31 },
    { "Data/T20IMatch", false, 90, 0.85f, 36, 1.35f, 22, 7.0f, 17 },
    { "Data/T20Match", false, 150, 0.85f, 34, 1.38f, 22, 7.4f, 18 },
};

// A batsman with half the rating scores much less than half the runs, but always some.
constexpr float BattingCurve = 2.2f;
constexpr float FewestRuns   = 0.08f;
constexpr float NotOut       = 0.12f;

int DrawWithMean(float mean, Random& random)
{
    // Draws from an exponential distribution: low scores are common and a few are very high. With
    // mean 50, a part of 0.5 gives 34. The lower bound keeps the logarithm finite, which limits a
    // score to about 9.2 times the mean.
    return static_cast<int>(-mean * std::log(std::max(1 - random.Part(), 0.0001f)));
}

void Bat(PlayerStatData& career, const PlayerDetails& player, const Format& format, Random& random)
{
    const float skill = static_cast<float>(player.BattingTechnique + player.BattingTiming) / 190;
    const float pace  = format.runsPerBall * (0.75f + static_cast<float>(player.BattingAggression) / 250);
    // With half the rating in a Test, 0.5 to the power of 2.2 is 0.22, which gives 0.28 of 52, or
    // about 15 runs.
    const float mean  = format.runsAnInnings * std::lerp(FewestRuns, 1.0f, std::pow(skill, BattingCurve));
    // Lower than any score, so that a first innings of 0 becomes the high score too.
    int         best  = -1;
    for (int innings = 0; innings < static_cast<int>(format.inningsPerMatch * static_cast<float>(career.MatchesPlayed));
         ++innings)
    {
        // A batting average divides by dismissals, not by innings. As 12% of the innings end not
        // out, runs are drawn 12% lower, and the average comes out near mean again.
        const int  runs     = DrawWithMean(mean * (1 - NotOut), random);
        const bool isNotOut = random.Part() < NotOut;
        ++career.TotalBattingInnings;
        career.NotOuts += isNotOut ? 1 : 0;
        career.TotalRuns += runs;
        career.TotalBallsFaced += 1 + static_cast<int>(static_cast<float>(runs) / pace);
        career.TotalFifties += runs >= 50 && runs < 100 ? 1 : 0;
        career.TotalHundreds += runs >= 100 ? 1 : 0;
        if (runs > best)
        {
            best             = runs;
            career.Highscore = std::to_string(runs) + (isNotOut ? "*" : "");
        }
    }
}

void Bowl(PlayerStatData& career, const PlayerDetails& player, const Format& format, Random& random)
{
    const float skill = static_cast<float>(player.BowlingSkill) / 95;
    const int   balls =
        player.BowlingAIType >= Defines::BowlingAIType::kPartTimeBowler ? format.ballsToBowl / 3 : format.ballsToBowl;
    int mostWickets = 0, fewestRuns = 0;
    for (int match = 0; match < career.MatchesPlayed; ++match)
    {
        int wickets = 0;
        for (int ball = 0; ball < balls && wickets < Defines::MAX_FALL_OF_WICKETS; ++ball)
            wickets += random.Part() < skill / format.ballsPerWicket ? 1 : 0;
        const float overs = static_cast<float>(balls) / BallsPerOver;
        // Full skill concedes the format's usual runs, half skill 1.5 times as many.
        const int   runs  = static_cast<int>(overs * format.runsAnOver * (2 - skill) * random.Float(0.6f, 1.4f));
        ++career.TotalBowlingInnings;
        career.TotalBallsBowled += balls;
        career.TotalRunsGiven += runs;
        career.TotalWickets += wickets;
        // More wickets win, then fewer runs: 3/20 beats 3/35, and 4/60 beats both. The first match
        // counts in any case; otherwise a bowler who never takes a wicket would have no best
        // figures.
        if (match == 0 || wickets > mostWickets || (wickets == mostWickets && runs < fewestRuns))
        {
            mostWickets        = wickets;
            fewestRuns         = runs;
            career.BestBowling = std::to_string(wickets) + "/" + std::to_string(runs);
        }
    }
}

void BakeCareers(Baking& baking)
{
    const Format* format = std::ranges::find(Formats, baking.GetSubject(), &Format::table);
    baking.DependOnTypes();

    std::vector<PlayerStatData> careers;
    std::set<int>               players;
    for (const std::string& file : baking.Find("Data/Squad_new/*.json"))
    {
        std::vector<PlayerDetails>          squad;
        // The recipe that packs the squad reports its mistakes.
        [[maybe_unused]] const TextProblems problems = ReadJson(baking.ReadText(file), squad);
        // Files that end in _Test.json serve only the Test table; the other three formats share
        // the rest.
        if (file.ends_with("_Test.json") != format->isTest)
            continue;
        for (const PlayerDetails& player : squad)
        {
            if (!players.insert(player.ID).second)
                continue;  // plays for a club and for his country
            // Each player has four seeds, one per format: player 7 has 28 to 31. A fifth format
            // would share its seeds with the next player, and a new order of Formats would change
            // the careers.
            Random          random(static_cast<std::uint64_t>(player.ID * 4 + (format - Formats)));
            PlayerStatData& career = careers.emplace_back();
            career.Name            = player.Name;
            career.UID             = player.ID;
            career.MatchesPlayed   = random.Int(8, format->mostMatches);
            Bat(career, player, *format, random);
            if (player.BowlingSkill > 0)
                Bowl(career, player, *format, random);
        }
    }
    WriteTable(baking, format->table, careers);
}

const Recipe s_Careers({ .names = { "Data/TestMatch", "Data/ODIMatch", "Data/T20IMatch", "Data/T20Match" },
                         .bake  = &BakeCareers });
}
