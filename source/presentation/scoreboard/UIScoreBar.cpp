#include "presentation/scoreboard/UIScoreBar.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/ball/Ball.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/MatchVisibility.h"
#include "match/gameplay/Scoring.h"
#include "match/umpiring/SignalChoice.h"
#include "presentation/commentary/BetweenBalls.h"
#include "presentation/scoreboard/OverBalls.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(UIScoreBar)
{
    FIELD(m_BattingTeam);
    FIELD(m_BowlingTeam);
    FIELD(BattingTeamAbv);
    FIELD(BowlingTeamAbv);
    FIELD(BattingTeamRunAndWickets);
    FIELD(Overs);
    FIELD(m_OversNote);
    FIELD(BatsmanStrikeInfo);
    FIELD(BatsmanStrikeRuns);
    FIELD(BatsmanStrikeBallsFaced);
    FIELD(m_NonStriker);
    FIELD(m_TargetTxt);
    FIELD(m_LegendsAge);
    FIELD(m_BowlerTypeTab);
    FIELD(m_BowlerType);
    FIELD(BatsmanNonStrikeInfo);
    FIELD(BatsmanNonStrikeRuns);
    FIELD(BatsmanNonStrikeBallsFaced);
    FIELD(m_ProjectedScoreHeader);
    FIELD(m_ProjectedScore);
    FIELD(m_BowlerName);
    FIELD(BowlingSideInfo);
    FIELD(m_BowlerOvers);
    FIELD(m_CurrRunsInOver);
    FIELD(m_Speed);
    FIELD(bowlingSpeedText);
    FIELD(m_PowerPlayTextBg);
    FIELD(m_NoteTab);
    FIELD(BattingSideInfo);
}

namespace
{
constexpr float SecondsOfSpeed = 2;

std::string GetBowlerTypeTitle(Defines::BowlerType type)
{
    // "Fast" alone would read like the game's speed, whose switch is beside it.
    constexpr std::array Titles{ "",
                                 "Fast bowler",
                                 "Fast-medium bowler",
                                 "Medium-pace bowler",
                                 "Off-break bowler",
                                 "Leg-break bowler",
                                 "Medium-fast bowler" };
    const auto           index = static_cast<std::size_t>(type);
    return index < Titles.size() ? Titles[index] : "";
}

void ShowTeam(const Handle<TeamSign>& sign, const Handle<Text>& abbreviation, int team)
{
    if (sign)
        sign.Get()->Show(team);
    if (abbreviation)
        abbreviation.Get()->SetPlainText(GetTeamAbbreviation(team));
}

std::string InBrackets(int balls)
{
    return fmt::format("({})", balls);
}
}

void UIScoreBar::OnStart()
{
    MatchEvents::Get().onBookChanged.Add(*this, [this](const MatchInfo&) { UpdateScorebar(); });
    MatchEvents::Get().onBallDead.Add(this, &UIScoreBar::ShowRuns);
    MatchEvents::Get().onBallPlayed.Add(*this, [this](const BallPlayed&) { ShowSpeedOfBall(); });
    MatchEvents::Get().onBallTaken.Add(*this, [this](const BallFielded& taken) {
        if (taken.isKeeper && !GamePlayController::Instance()->GetBallOutcome().isHit)
            ShowSpeedOfBall();
    });
    // The bar stays while the batsmen run, so that their runs are seen as soon as the ball is dead. It makes way only for a six.
    MatchEvents::Get().onBoundary.Add(*this, [this](int runs) {
        if (runs == 6)
            GamePlayController::Instance()->GetVisibility().Hide(*this, Sight::ScoreBar);
    });
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Attach(Sight::ScoreBar, GetGameObject());
    ShowLegend();
    UpdateScorebar();
}

// In the legend's matches, shows his own target, with a colour for his age.
void UIScoreBar::ShowLegend()
{
    using Age = Defines::ElvaneModelType;
    constexpr Color Leather{ 0.851f, 0.565f, 0.294f, 1 }, Blue{ 0.184f, 0.573f, 0.945f, 1 }, Gold{ 1, 0.773f, 0.239f, 1 };

    const GameManager* game = GameManager::Instance();
    if (!game || game->GetGameMode() != Defines::GameMode::LEGEND_MODE)
        return;
    const LegendaryMatchInfo* scenario =
        GameDataReader::Instance().GetLegendaryMatchInfo(game->GetMatchKind().legendaryMatchID - 1);
    const Age age = game->GetMatchTerms().GetElvaneModelType();
    SetWords(m_TargetTxt, scenario ? fmt::format("Target {} ({})", scenario->targetScore(), scenario->ballsToPlay()) : "");
    m_TargetTxt.Get()->GetGameObject().SetActive(true);
    SetShown(m_NonStriker, false);
    m_LegendsAge.Get()->GetGameObject().SetActive(true);
    SetShown(m_BowlerTypeTab, true);
    m_LegendsAge.Get()->SetColor(age == Age::Twenty_Five_Years ? Blue : age == Age::Thirty_Five_Years ? Gold : Leather);
}

void UIScoreBar::UpdateScorebar()
{
    const GamePlayController* play = GamePlayController::Instance();
    if (const MatchInfo* match = play ? play->GetMatchInfo() : nullptr)
        Show(*match);
}

// The ball is scored only after a close-up of the batsmen. Their runs are shown at once, unless an umpire has to decide or to
// signal something.
void UIScoreBar::ShowRuns(const BallOutcome& ball)
{
    const GamePlayController& play = *GamePlayController::Instance();
    if (!play.GetMatchInfo() || play.GetIsReplay() ||
        !ChooseSignals(ball, GetSignalSituation(play.GetMatchInfo())).signals.empty())
        return;
    MatchInfo scored = *play.GetMatchInfo();
    ScoreBall(scored, ball);
    play.GetMode().ArrangeStrike(scored);
    Show(scored);
}

void UIScoreBar::Show(const MatchInfo& match)
{
    const InningsData& innings = match.GetInnings();
    ShowTeam(m_BattingTeam, BattingTeamAbv, innings.teamId_Batting);
    ShowTeam(m_BowlingTeam, BowlingTeamAbv, match.GetIsUserBatting() ? match.opponentTeam : match.userTeam);
    SetWords(BattingTeamRunAndWickets,
             fmt::format("{} - {}{}", innings.TotalRuns, innings.TeamWickets, innings.isDeclared ? "d" : ""));
    const GameManager* game     = GameManager::Instance();
    const bool         isLegend = game && game->GetGameMode() == Defines::GameMode::LEGEND_MODE;
    SetWords(Overs, isLegend ? "OVER" : ToOvers(innings.TeamBallsFaced));
    SetWords(m_OversNote, isLegend ? ToOvers(innings.TeamBallsFaced) : GetOversNote(match));

    const Situation situation = GetSituation(match, Random::Other().Part());
    SetWords(m_ProjectedScoreHeader, situation.headline);
    SetWords(m_ProjectedScore, situation.detail);
    ShowBatsmen(match);
    ShowBowler(match);
    ShowTabs(match, situation.note);
}

void UIScoreBar::ShowTabs(const MatchInfo& match, const std::string& note)
{
    const bool hasPowerPlay = !match.laws.isTest && !match.GetIsSuperOver();
    SetShown(m_PowerPlayTextBg, hasPowerPlay && CalculatePowerPlay(match.laws.overs, match.GetInnings().TeamBallsFaced) == 1);
    SetShown(m_NoteTab, !note.empty());
    SetWords(BattingSideInfo, note);
}

void UIScoreBar::ShowSpeedOfBall()
{
    const GamePlayController& play  = *GamePlayController::Instance();
    const MatchInfo*          match = play.GetMatchInfo();
    if (match && play.GetBallController() && !play.GetIsReplay() && !(match->isSuperOverInProgress && GetIsChase(*match)))
        setSpeedText(play.GetBallController()->GetDelivery().displayedKmh);
}

void UIScoreBar::ShowBatsmen(const MatchInfo& match)
{
    const BatsmanStats* striker = match.GetStriker();
    SetWords(BatsmanStrikeInfo, striker ? GetLastName(striker->name) : "");
    SetWords(BatsmanStrikeRuns, striker ? std::to_string(striker->runScored) : "");
    SetWords(BatsmanStrikeBallsFaced, striker ? InBrackets(striker->ballFaced) : "");

    const BatsmanStats* other = match.GetNonStriker();
    SetWords(BatsmanNonStrikeInfo, other ? GetLastName(other->name) : "");
    SetWords(BatsmanNonStrikeRuns, other ? std::to_string(other->runScored) : "");
    SetWords(BatsmanNonStrikeBallsFaced, other ? InBrackets(other->ballFaced) : "");
}

// Also in the chase of a super over: what is needed has its own place on the bar.
void UIScoreBar::ShowBowler(const MatchInfo& match)
{
    const BowlerStats* bowler = match.GetCurrentBowler();
    SetWords(m_BowlerName, bowler ? GetLastName(bowler->name) : "");
    SetWords(BowlingSideInfo, bowler ? ToFigures(*bowler) : "");
    SetWords(m_BowlerType, bowler ? GetBowlerTypeTitle(bowler->type) : "");
    SetWords(m_BowlerOvers, bowler ? ToOvers(bowler->ballsBowled) : "");
    if (OverBalls* over = m_CurrRunsInOver.Get())
        over->Show(match);
}

void UIScoreBar::setSpeedText(float speedKmh)
{
    SetWords(bowlingSpeedText, fmt::format("{:.1f} KPH", speedKmh));
    SetShown(m_Speed, true);
    if (OverBalls* over = m_CurrRunsInOver.Get())
        over->GetGameObject().SetActive(false);
    CancelCalls(&UIScoreBar::SetCurrRunsInOverText);
    CallLater(&UIScoreBar::SetCurrRunsInOverText, SecondsOfSpeed);
}

void UIScoreBar::SetCurrRunsInOverText()
{
    SetShown(m_Speed, false);
    if (OverBalls* over = m_CurrRunsInOver.Get())
        over->GetGameObject().SetActive(true);
}
