/*
 * Fills a tournament's home screen with the last result, the next match, the player's place and
 * the best players. OnShow calls startTournament before it reads the run, and then refreshes the
 * parts one after another; they share no data except the run, which each gets through GetShownRun.
 * When the reveal animation is over, a finished tournament with a prize still due goes on to the
 * result by itself.
 */
#include "modes/tournamentmenu/TournamentMainMenu.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/events/Toasts.h"
#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/TournamentData.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tournamentmenu/Cups.h"
#include "modes/tournamentmenu/NextFixture.h"
#include "modes/tournamentmenu/PlayerFigure.h"
#include "modes/tournamentmenu/TournamentMenuAnim.h"
#include "modes/tournamentmenu/TournamentResult.h"
#include "modes/tournamentmenu/TournamentStateManager.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/Standings.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/LeaningSplit.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using namespace TournamentFactory;

REFLECT(TournamentMainMenu)
{
    Base<TournamentHome>();
    FIELD(m_HeaderLabel);
    FIELD(m_Progress);
    FIELD(m_Split);
    FIELD(m_UserSign);
    FIELD(m_OpponentSign);
    FIELD(m_Versus);
    FIELD(m_StageText);
    FIELD(m_GroundText);
    FIELD(m_PlayLabel);
    FIELD(m_Introduction);
    FIELD(m_Team);
    FIELD(m_GroupRankTitle);
    FIELD(m_GroupRank);
    FIELD(m_Group);
    FIELD(m_Played);
    FIELD(m_Won);
    FIELD(m_Lost);
    FIELD(m_Tied);
    FIELD(m_Points);
    FIELD(m_TopScorer);
    FIELD(m_HighestScorer);
    FIELD(m_TopWicketTaker);
    FIELD(m_BestBowlingFigure);
    FIELD(m_RewardMultiplier);
}

namespace
{
// An unknown stadium gives an empty text instead of a name.
std::string GetGroundName(int stadium)
{
    const StadiumData* ground = GameManager::Instance()->GetStadimData(static_cast<StadiumTags>(stadium));
    return ground ? ground->stadiumDescription : "";
}

// The player who also stands first on the screen of leaders.
void ShowFirst(const Handle<PlayerFigure>& tile, const TournamentPrefs& run, StatsSubCategories list)
{
    // Takes the front of the ranked list, so the tile agrees with the first row there. No place is
    // passed on, which leaves the number blank.
    const std::vector<PlayerStat> leaders = GetLeaders(run, list);
    if (leaders.empty())
        tile.Get()->ShowNobody();
    else
        tile.Get()->Show(leaders.front(), GetValueText(list, leaders.front()));
}
}

void TournamentMainMenu::OnInitialize()
{
    SoundManager::Instance().PlayMainMenuSound();
}

void TournamentMainMenu::OnShow()
{
    Tournaments::Instance().startTournament();
    const TournamentPrefs& run = GetShownRun();
    SetWords(m_HeaderLabel, run.name);
    const std::string tie = GetTieText(run);
    // The text about a tie takes precedence; the progress appears only if there is none.
    SetWords(m_Progress, tie.empty() ? GetProgressText(run) : tie);
    Introduce();
    ShowNextMatch();
    ShowPlace();
    ShowLeaders();
    LogTeams(run);
    // A multiplier of 1 or less raises no toast. Rounding to two decimals and the g format keep
    // the number short: 1.5 reads 1.5X and 2 reads 2X.
    if (m_RewardMultiplier > 1)
        Toasts::Raise(fmt::format("{:g}X ENVENT IN PROGRESS", std::round(m_RewardMultiplier * 100) / 100));
    // The answer isn't needed here. The call is made for its offer to download missing stadiums.
    hasStadiumsRequired();
}

void TournamentMainMenu::OnRevealAnimationFinish()
{
    // Waits for the reveal so that the change of screen doesn't cut into it. With no prize due the
    // player stays here and can open the result with the button.
    if (GetIsFinished(GetShownRun()) && !Tournaments::Instance().GetCurrent().duePrize.empty())
        GetStateMachine()->SwitchState<TournamentResult>();
}

// Shows the player's last result as news, or before the first match the story of the cup.
void TournamentMainMenu::Introduce()
{
    const TournamentPrefs&  run     = GetShownRun();
    // Searches backwards, so the first hit is the player's latest decided match. Reaching rend()
    // means that there is none yet.
    const auto              last    = std::find_if(run.fixtures.rbegin(), run.fixtures.rend(), [&](const Match& fixture) {
        return GetIsPlaying(fixture, run.userTeam) && fixture.winner != NOT_DECIDED;
    });
    const TournamentConfig& cup     = GetCup(Tournaments::Instance().GetCurrent().tournamentType);
    const auto              picture = GameDataReader::GetTrophySprite(cup.ID);
    if (last != run.fixtures.rend())
        m_Introduction.Get()->Show(picture, run.name, "Your last match", GetResultText(*last));
    else
        m_Introduction.Get()->Show(picture, run.name, cup.trophyName, cup.trophyInfo);
}

void TournamentMainMenu::ShowNextMatch()
{
    const TournamentPrefs&           run      = GetShownRun();
    const GameManager&               game     = *GameManager::Instance();
    const std::optional<std::size_t> index    = FindUserFixture(run);
    const bool                       isDrawn  = run.tournamentWinner == MATCH_TIE;
    // A drawn series has no champion, so the player's own team fills the sign and the backdrop.
    const int                        champion = isDrawn ? run.userTeam : run.tournamentWinner;
    // Resuming takes a match in progress that belongs to this very fixture. An active match of
    // another fixture leaves the label at PLAY.
    const bool isActive = index && game.GetMatchEntry().isMatchActive && run.activeFixture == static_cast<int>(*index);

    // Without a next match both halves of the split take the same team's colours. Otherwise the
    // player's team is on the left and the opponent on the right.
    int left = champion, right = champion;
    if (index)
    {
        left  = run.userTeam;
        right = GetOpponent(run.fixtures[*index], run.userTeam);
        m_OpponentSign.Get()->Show(right);
        SetWords(m_GroundText, GetGroundName(GetGround(run, *index)));
    }
    else
        SetWords(m_GroundText, "");
    m_UserSign.Get()->Show(left);
    m_Split.Get()->SetColors(GetTeamBackdrop(left), GetTeamBackdrop(right));
    // The opponent's sign and the versus mark only make sense with a match ahead, and are hidden
    // beside a champion.
    m_OpponentSign.Get()->GetGameObject().SetActive(index.has_value());
    SetShown(m_Versus, index.has_value());
    SetWords(m_StageText, index ? GetStageText(run, *index) : isDrawn ? "SERIES DRAWN" : "CHAMPIONS");
    SetWords(m_PlayLabel, isActive ? "RESUME" : index ? "PLAY" : "RESULT");
}

void TournamentMainMenu::ShowPlace()
{
    const TournamentPrefs&     run   = GetShownRun();
    // A team without a place in a table leaves the texts of this part as they were.
    const std::optional<Place> place = FindPlace(run, run.userTeam);
    if (!place)
        return;
    m_Team.Get()->Show(run.userTeam);
    SetWords(m_GroupRankTitle, run.totalGroups < 2 ? "RANK" : "GROUP RANK");
    // The super series comes first, since its place counts across the pools. A single pool needs
    // no name.
    SetWords(m_Group, place->isInSuperSeries ? GetSuperSeriesName(run)
                      : run.totalGroups < 2  ? ""
                                             : GetPoolName(run, place->group));
    SetWords(m_GroupRank, std::to_string(place->rank));
    const TeamRecord record = GetTeamRecord(run, run.userTeam);  // also after the pool's matches
    SetWords(m_Played, std::to_string(record.played));
    SetWords(m_Won, std::to_string(record.won));
    SetWords(m_Lost, std::to_string(record.lost));
    SetWords(m_Tied, std::to_string(record.tied));
    // Points come from the table that also gives the rank, not from the record, which covers more
    // matches.
    SetWords(m_Points, std::to_string(place->points));
}

void TournamentMainMenu::ShowLeaders()
{
    const TournamentPrefs& run = GetShownRun();
    ShowFirst(m_TopScorer, run, StatsSubCategories::MOST_RUNS);
    ShowFirst(m_HighestScorer, run, StatsSubCategories::HIGHEST_INDIVIDUAL_SCORE);
    ShowFirst(m_TopWicketTaker, run, StatsSubCategories::MOST_WICKETS);
    // Best bowling has its own search, which may find nobody. The figure puts wickets before runs:
    // 5 wickets for 23 runs read 5-23.
    if (const std::optional<PlayerStat> best = getBestBowlingFigure(run))
        m_BestBowlingFigure.Get()->Show(*best, fmt::format("{}-{}", best->wicketsBestBowling, best->runsBestBowling));
    else
        m_BestBowlingFigure.Get()->ShowNobody();
}
