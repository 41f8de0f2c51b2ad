#include "presentation/scoreboard/Captions.h"

#include "core/defines/Constants.h"
#include "core/settings/Settings.h"
#include "data/tables/GameDataReader.h"
#include "engine/ui/Language.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/RainRules.h"
#include "match/statistics/PlayerStatsManager.h"
#include "match/statistics/StatisticsPrefs.h"
#include "presentation/cutscenes/CutSceneEvents.h"
#include "presentation/cutscenes/ManOfTheMatch.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

namespace
{
constexpr int RunsOfFifty = 50, RunsOfHundred = 100;

template <class Record>
const Record* FindById(const std::vector<Record>& records, int id)
{
    const auto found = std::ranges::find(records, id, &Record::ID);
    return found != records.end() ? &*found : nullptr;
}

Caption::Number MakeRating(const char* label, int rating)
{
    return { label, std::to_string(rating), static_cast<float>(rating) / 100 };
}

const char* GetRoleTitle(Defines::PlayerCategory category)
{
    switch (category)
    {
    case Defines::PlayerCategory::kAllRounder: return "ALL ROUNDER";
    case Defines::PlayerCategory::kWK: return "WICKET KEEPER";
    case Defines::PlayerCategory::kBowler: return "BOWLER";
    default: return "BATSMAN";
    }
}

const char* GetHandTitle(Defines::BatsmanHand hand)
{
    return hand == Defines::BatsmanHand::kRightHand ? "RIGHT HAND BATSMAN" : "LEFT HAND BATSMAN";
}

std::string GetActionTitle(const BowlerStats& bowler)
{
    constexpr std::array Types{ "NA", "FAST", "FAST MEDIUM", "MEDIUM", "OFF SPIN", "LEG SPIN", "MEDIUM FAST" };
    const auto           type = static_cast<std::size_t>(bowler.type);
    return fmt::format("{} ARM {}", bowler.bowlingHand == Defines::BowlerArm::kLeft ? "LEFT" : "RIGHT",
                       Types[type < Types.size() ? type : 0]);
}

// With the same brackets in all captions, because they stand side by side.
std::string ToRunsAndBalls(int runs, int balls)
{
    return fmt::format("{}({})", runs, balls);
}

Caption DescribeInnings(const MatchInfo& match, int playerId, bool isOut)
{
    const BatsmanStats* batsman = FindById(match.GetBatsmen(match.currentInningsIndex), playerId);
    if (!batsman)
        return {};
    const double strikeRate = batsman->ballFaced > 0 ? 100.0 * batsman->runScored / batsman->ballFaced : 0;
    const char*  milestone  = batsman->runScored < RunsOfHundred ? "FIFTY" : "HUNDRED";
    const bool   isRound    = batsman->runScored < RunsOfHundred + RunsOfFifty;
    return { .team     = match.GetInnings().teamId_Batting,
             .playerId = playerId,
             .heading  = isOut     ? "OUT"
                         : isRound ? milestone
                                   : "MILESTONE",
             .lines    = { { Utf8::ToUpper(batsman->name), GetDismissalText(match, match.currentInningsIndex, *batsman) } },
             .numbers  = { { "RUNS", ToRunsAndBalls(batsman->runScored, batsman->ballFaced) },
                           { "FOURS", std::to_string(batsman->fours) },
                           { "SIXES", std::to_string(batsman->sixes) },
                           { "STRIKE RATE", fmt::format("{:.2f}", strikeRate) } },
             .isDuck   = isOut && batsman->runScored == 0,
             .showsDifficulty = true };
}

// Adds a player's career before this match, in the same format. Nothing for a debutant.
void AddCareer(Caption& caption, bool isUsersPlayer, bool asBowler)
{
    const PlayerStatData career = PlayerStatsManager::Instance().GetPlayerStat(caption.playerId, isUsersPlayer);
    if (career.MatchesPlayed < 1)
        return;
    const std::string total =
        asBowler ? ToCount(career.TotalWickets, "wicket", "wickets") : ToCount(career.TotalRuns, "run", "runs");
    caption.lines.push_back(
        { ToCount(career.MatchesPlayed, "MATCH", "MATCHES"),
          fmt::format("{}, average {:.2f}", total, asBowler ? career.BowlingAverage() : career.BattingAverage()) });
    if (asBowler ? career.TotalBowlingInnings > 0 : career.TotalBattingInnings > 0)
        caption.numbers.push_back({ "Career best", asBowler ? career.BestBowling : career.Highscore });
}

// The three ratings tell how he plays. A word for it, such as "DEFENSIVE", isn't in any table.
Caption IntroduceBatsman(const MatchInfo& match, int playerId)
{
    const PlayerDetails* player = FindById(match.GetBattingEleven(match.currentInningsIndex), playerId);
    if (!player)
        return {};
    const bool isGuestStar = playerId == Defines::elvaneeID;
    Caption    caption{ .team          = match.GetInnings().teamId_Batting,
                        .playerId      = playerId,
                        .heading       = isGuestStar ? "Guest star" : GetRoleTitle(player->PlayerCategory),
                        .lines         = { { Utf8::ToUpper(player->Name), GetHandTitle(player->BattingHand) } },
                        .numbers       = { MakeRating("Technique", player->BattingTechnique),
                                           MakeRating("Timing", player->BattingTiming),
                                           MakeRating("Aggression", player->BattingAggression) },
                        .isOfGuestStar = isGuestStar };
    AddCareer(caption, match.GetIsUserBatting(), false);
    return caption;
}

Caption IntroduceBowler(const MatchInfo& match)
{
    const BowlerStats*   bowler = match.GetCurrentBowler();
    const PlayerDetails* player = bowler ? FindById(match.GetFieldingEleven(match.currentInningsIndex), bowler->ID) : nullptr;
    if (!player)
        return {};
    Caption caption{ .team     = GetFieldingTeam(match, match.currentInningsIndex),
                     .playerId = player->ID,
                     .heading  = GetRoleTitle(player->PlayerCategory),
                     .lines    = { { Utf8::ToUpper(player->Name), GetActionTitle(*bowler) } },
                     .numbers  = { MakeRating("Skill", bowler->bowlingSkill), MakeRating("Movement", bowler->bowlingMovement),
                                   MakeRating("Fielding", player->FieldingRating) } };
    AddCareer(caption, !match.GetIsUserBatting(), true);
    return caption;
}

Caption IntroduceOpeningPair(const MatchInfo& match)
{
    Caption caption{ .team = match.GetInnings().teamId_Batting, .heading = "OPENERS" };
    for (const BatsmanStats* opener : { match.GetStriker(), match.GetNonStriker() })
        if (opener)
            caption.lines.push_back({ Utf8::ToUpper(opener->name), GetHandTitle(opener->battingHand) });
    return caption;
}

Caption DescribePartnership(const MatchInfo& match, const partnerShipData& stand)
{
    return { .team    = match.GetInnings().teamId_Batting,
             .heading = "PARTNERSHIP",
             .lines = { { Utf8::ToUpper(stand.firstPlayerName), ToRunsAndBalls(stand.firstPlayerRuns, stand.firstPlayerBalls) },
                        { Utf8::ToUpper(stand.secondPlayerName),
                          ToRunsAndBalls(stand.secondPlayerRuns, stand.secondPlayerBalls) } },
             .numbers         = { { "RUNS", std::to_string(stand.partnershipRuns) },
                                  { "BALLS", std::to_string(stand.firstPlayerBalls + stand.secondPlayerBalls) } },
             .showsDifficulty = true };
}

// "INDIA - 142/3", or "INDIA - 142/3d" after a declaration
std::string GetScoreLine(const MatchInfo& match)
{
    const InningsData& innings = match.GetInnings();
    return fmt::format("{} - {}/{}{}", GetTeamTitle(innings.teamId_Batting), innings.TotalRuns, innings.TeamWickets,
                       innings.isDeclared ? "d" : "");
}

std::string GetRateLine(const MatchInfo& match)
{
    if (match.laws.isTest)
        return match.testDayAndSessionText(match.sessionCount);
    const bool isRequired = GetIsChase(match) && GetBallsLeft(match) > 0;
    return isRequired ? "REQUIRED RUN RATE : " + ToShortRate(std::max(GetNeededRuns(match), 0), GetBallsLeft(match))
                      : "CURRENT RUN RATE : " + ToShortRate(match.GetInnings().TotalRuns, match.GetInnings().TeamBallsFaced);
}

std::string GetInningsHeading(const MatchInfo& match)
{
    constexpr std::array Names{ "1st INNINGS", "2nd INNINGS", "3rd INNINGS", "4th INNINGS" };
    return match.GetIsSuperOver() ? GetInningsTitle(match, match.currentInningsIndex)
                                  : Names[static_cast<std::size_t>(match.currentInningsIndex)];
}

Caption DescribeMatch(const MatchInfo& match, const partnerShipData& stand)
{
    Caption caption{ .team    = match.GetInnings().teamId_Batting,
                     .heading = GetInningsHeading(match),
                     .lines   = { { GetScoreLine(match), GetRateLine(match) } } };
    // Without first names, because a chase needs the room.
    for (const BatsmanStats* batsman : { match.GetStriker(), match.GetNonStriker() })
        if (batsman)
            caption.numbers.push_back({ GetLastName(batsman->name), ToRunsAndBalls(batsman->runScored, batsman->ballFaced) });
    if (GetIsChase(match))
        caption.numbers.push_back({ "TO WIN", GetChaseText(match) });
    else
        caption.numbers.push_back({ "PARTNERSHIP", ToRunsAndBalls(stand.partnershipRuns, stand.partnershipBalls) });
    return caption;
}

// "END OF FIRST INNINGS"; in a Test also the time: "SECOND INNINGS - DAY  2  TEA"
std::string GetBreakHeading(const MatchInfo& match, Stoppage stoppage)
{
    const bool isComplete = stoppage == Stoppage::Innings;
    if (isComplete && !match.laws.isTest && match.currentInningsIndex == 1)
        return "END OF THE MATCH";
    if (!match.laws.isTest || stoppage == Stoppage::Rain)
        return GetStoppageTitle(match, stoppage);
    const bool        isSessionOver = match.GetIsSessionOver(isComplete ? FewestBallsForInnings : BallsPerOver);
    const std::string time =
        isSessionOver ? GetSessionTitle(match.sessionCount) : match.testDayAndSessionText(match.sessionCount);
    // Translated in two parts, because there are forty combinations.
    return Language::Get().TranslateWords((isComplete ? "END OF " : "") + match.testInningsText()) + " - " +
           Language::Get().TranslateWords(time);
}

Caption DescribeStoppage(const MatchInfo& match)
{
    const FinalResult result   = GetFinalResult(match);
    const Stoppage    stoppage = GetStoppage(match);
    if (result.verdict != Verdict::Undecided)
        return { .team    = result.winner,
                 .heading = match.laws.isTest ? "END OF TEST MATCH" : "END OF THE MATCH",
                 .lines   = { { GetStandingText(match), GetIsEndedByRain(match) ? GetDLSSuspensionText(match) : "" } } };

    Caption           caption{ .team    = match.GetInnings().teamId_Batting,
                               .heading = GetBreakHeading(match, stoppage),
                               .lines   = { { GetScoreLine(match), "" } } };
    const std::string standing = GetIsChase(match) && !match.laws.isTest ? "SCORES LEVEL" : GetBreakText(match);
    if (stoppage == Stoppage::Rain)
        caption.lines[0].detail = GetDLSSuspensionText(match);
    else if (match.currentInningsIndex > 0)
        caption.lines[0] = { standing, GetScoreLine(match) };
    else if (!match.laws.isTest)
        caption.lines[0].detail = standing;
    return caption;
}

Caption IntroduceCommentator()
{
    const bool isEnglish = Settings::GetCommentaryLanguage() == CommentaryLanguage::English;
    return { .icon    = "microphone",
             .heading = "COMMENTARY",
             .lines   = { { isEnglish ? "GORDON ASHWELL" : "RAGHAV TANDEL", "Live from the commentary box" } } };
}
}

Caption MakePlayerOfTheMatchCaption(const MatchInfo& match)
{
    const auto [player, isUsers] = getManOfTheMatch(match);
    if (!player)
        return {};

    int runs = 0, balls = 0, wickets = 0, conceded = 0, bowled = 0;
    for (int innings = 0; innings <= match.currentInningsIndex; ++innings)
    {
        const bool isBatting = match.GetIsUserBatting(innings) == isUsers;
        if (const BatsmanStats* batsman = isBatting ? FindById(match.GetBatsmen(innings), player->ID) : nullptr)
        {
            runs += batsman->runScored;
            balls += batsman->ballFaced;
        }
        if (const BowlerStats* bowler = isBatting ? nullptr : FindById(match.GetBowlers(innings), player->ID))
        {
            wickets += bowler->wicketTaken;
            conceded += bowler->runsGiven;
            bowled += bowler->ballsBowled;
        }
    }

    const int team = isUsers ? match.userTeam : match.opponentTeam;
    Caption   caption{ .team     = team,
                       .playerId = player->ID,
                       .heading  = "PLAYER OF THE MATCH",
                       .lines    = { { Utf8::ToUpper(player->Name), GetTeamTitle(team) } } };
    if (balls > 0)
        caption.numbers.push_back({ "Batting", ToRunsAndBalls(runs, balls) });
    if (bowled > 0)
        caption.numbers.push_back({ "Bowling", fmt::format("{}-{}", wickets, conceded) });
    return caption;
}

Caption MakeCaption(const MatchInfo& match, const CutSceneStart& scene, const partnerShipData& stand)
{
    switch (scene.panel)
    {
    case CutScenePanel::None: break;
    case CutScenePanel::DismissedBatsman: return DescribeInnings(match, scene.playerId, true);
    case CutScenePanel::BatsmanScore: return DescribeInnings(match, scene.playerId, false);
    case CutScenePanel::Openers: return IntroduceOpeningPair(match);
    case CutScenePanel::Partnership: return DescribePartnership(match, stand);
    case CutScenePanel::BatsmanIntro: return IntroduceBatsman(match, scene.playerId);
    case CutScenePanel::BowlerIntro: return IntroduceBowler(match);
    case CutScenePanel::ManOfTheMatch: return MakePlayerOfTheMatchCaption(match);
    case CutScenePanel::Commentators: return IntroduceCommentator();
    case CutScenePanel::MatchInfo: return DescribeMatch(match, stand);
    case CutScenePanel::BattingTeamWin:
    case CutScenePanel::BowlingTeamWin:
    case CutScenePanel::InningsSummary: return DescribeStoppage(match);
    case CutScenePanel::RainInterruption:
        return { .icon    = "rain",
                 .heading = "RAIN INTERRUPTION",
                 .lines   = { { GetScoreLine(match), GetDLSSuspensionText(match) } } };
    case CutScenePanel::TournamentWinner:
        const GameManager* game    = GameManager::Instance();
        const bool         isCup   = game && game->isTournament();
        const auto         type    = game ? game->GetMatchKind().tournamentType : TournamentType();
        const char*        success = isCup && type == TournamentType::CAMPAIGN_MODE ? "WON THE SERIES" : "WON THE TOURNAMENT";
        const int          winner  = scene.team >= 0 ? scene.team : GetFinalResult(match).winner;
        return { .team            = winner,
                 .heading         = "CHAMPIONS",
                 .lines           = { { GetTeamTitle(winner), success } },
                 .trophy          = isCup ? GameDataReader::GetTrophySprite(type) : nullptr,
                 .showsDifficulty = true };
    }
    return {};
}
