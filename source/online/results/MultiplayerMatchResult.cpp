/*
 * Fills the result screen from an OnlineSummary and handles its buttons. UpdateView is the entry
 * point: it writes the headline and the result line, then both sides' scores and names, then the
 * gains. Scores come from the running match, names from the seats, and rewards from the summary.
 * UpdateView also sets canReportOpponent, which the report handlers read and change until the
 * screen is filled again.
 */
#include "online/results/MultiplayerMatchResult.h"

#include "core/events/Toasts.h"
#include "core/sound/SoundManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "online/backend/AppService.h"
#include "online/session/MLManager.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

REFLECT(MultiplayerMatchResult)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_UserResultText);
    FIELD(m_ResultLine);
    FIELD(m_Celebration);
    FIELD(m_UserSign);
    FIELD(m_OpponentSign);
    FIELD(m_UserPlayers);
    FIELD(m_OpponentPlayers);
    FIELD(m_UserScore);
    FIELD(m_OpponentScore);
    FIELD(m_RewardText);
    FIELD(m_RewardIsToCome);
    FIELD(m_Gains);
    FIELD(m_ReportButton);
    METHOD(OnNextButtonClick);
    METHOD(OnClickReport);
}

namespace
{
std::string_view GetMatchResultString(MatchResult result)
{
    switch (result)
    {
    case MatchResult::Won: return "YOU WON";
    case MatchResult::Lose: return "YOU LOSE";
    case MatchResult::Draw: return "MATCH DRAW";
    default: return "NO RESULT";
    }
}

// The first test that fits decides, so the order matters: who has left comes before how the match
// was scored. A forfeit is therefore named even if the score would give another reason.
std::string GetResultLine(const OnlineSummary& summary, const MatchInfo* match)
{
    const OnlineOutcome& outcome = summary.outcome;
    if (outcome.leaver == OnlineOutcome::Leaver::Opponent)
        return "OPPONENT FORFEITED";
    if (outcome.leaver == OnlineOutcome::Leaver::Player)
    {
        // The server itself may have been gone, and then nobody has lost.
        if (!summary.isJudged)
            return "THE CONNECTION WAS LOST. THE SERVER HAS THE LAST WORD";
        const MatchSeats& seats = MLManager::Instance().GetSeats();
        return seats.GetPartner(seats.GetOwnUser()) ? "YOUR TEAM FORFEITED" : "YOU FORFEITED";
    }
    // A server that was set back to a backup doesn't know the match, although it was being played.
    if (outcome.isCalledOff && !(match && match->getTotalBallsBowled() > 0))
        return "A PLAYER LEFT BEFORE THE MATCH BEGAN. YOUR STAKE IS BACK";
    // A called-off match in which a ball has been bowled passes the test above and is explained
    // here, if it has no result.
    if (outcome.result == MatchResult::None)
        return "THE MATCH COUNTS FOR NOBODY. YOUR STAKE IS BACK";
    // Only a match that was played out gets here. Without the match data there is no score to
    // describe, so the line stays empty.
    return match ? GetStandingText(*match) : "";
}

// Both sides may be India. But a player's own team is already called like him, and the computer has no name.
void ShowPlayers(const Handle<Text>& words, const std::string& names, int team)
{
    const std::string title = Utf8::ToUpper(names);
    words.Get()->SetPlainText(title);
    words.Get()->GetGameObject().SetActive(!title.empty() && title != GetTeamTitle(team));
}
}

// The order of the calls is the order on the screen, because ShowGains fills its places from the
// front. Without a verdict the list is empty, which hides the heading and all places.
std::vector<MultiplayerMatchResult::Gain> MultiplayerMatchResult::ListGains(const OnlineSummary& summary)
{
    const OnlineReward& reward = summary.reward;
    std::vector<Gain>   gains;
    if (!summary.isJudged)
        return gains;
    // Zero amounts are left out, but negative ones are kept. With 10 trophies staked, a reward of
    // 25 gives an entry of 15, and a reward of 0 gives one of -10.
    const auto add = [&gains](int amount, const char* icon, const char* note) {
        if (amount != 0)
            gains.push_back({ icon, FormatAmount(amount), note });
    };
    add(reward.coins, "coin", "coins");
    // The trophies for a loss were already taken when the match began: fewer than the tour's number if the player had fewer.
    add(reward.trophies - summary.stake.trophies, "trophy", "trophies");
    add(reward.xp, "star", "XP");
    add(reward.mp, "mp", "MP");
    add(reward.mc, "mc", "MC");
    add(summary.leagueScore, "crown", "league points");
    // This entry is pushed directly, because add would drop its amount of 0 and the player
    // wouldn't learn why the points are missing.
    if (summary.isLeagueClosed)
        gains.push_back({ "crown", "0", "League closed" });
    add(reward.hasPack ? 1 : 0, "gift", "pack");
    return gains;
}

// Can be called without a running match: the result line then gets a null match, and ShowSides
// leaves its part of the screen as it was.
void MultiplayerMatchResult::UpdateView(const OnlineSummary& summary)
{
    constexpr Color Gold{ 1, 0.827f, 0.4f, 1 }, Plain{ 1, 1, 1, 1 };

    const GamePlayController* play  = GamePlayController::Instance();
    const bool                isWon = summary.outcome.result == MatchResult::Won;
    CommentaryManager::Instance().StopSound();
    PopupBuilder::Hide();
    SetWords(m_UserResultText, GetMatchResultString(summary.outcome.result));
    m_UserResultText.Get()->SetColor(isWon ? Gold : Plain);
    SetWords(m_ResultLine, GetResultLine(summary, play ? play->GetMatchInfo() : nullptr));
    SetShown(m_Celebration, isWon);
    ShowSides();
    ShowGains(ListGains(summary));
    // Has to follow ShowGains, which shows the heading whenever there are gains. After a loss only
    // the heading goes; an entry such as the lost trophies stays visible.
    if (summary.outcome.result == MatchResult::Lose)
        SetShown(m_RewardText, false);
    SetShown(m_RewardIsToCome, !summary.isJudged);
    // With only one player seated there is nobody to report. This also allows a report again if an
    // earlier one had cleared the flag.
    canReportOpponent = MLManager::Instance().GetSeats().GetPlayers().size() > 1;
    SetShown(m_ReportButton, canReportOpponent);
    if (isWon)
        SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_CrowdRoar);
}

void MultiplayerMatchResult::ShowSides()
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    if (!match)
        return;
    // If all devices were restarted, none has the score any more.
    const bool hasScore = match->inningsData.front().TeamBallsFaced > 0 || match->inningsData.front().TotalRuns > 0;
    const auto show     = [=](const Handle<TeamSign>& sign, const Handle<Text>& score, int team) {
        sign.Get()->Show(team);
        // These words remain if the team has batted in no innings so far. In the first innings,
        // the batting side gets its score and the other side keeps "YET TO BAT". If a team has
        // batted more than once, the latest innings is shown.
        std::string words = "YET TO BAT";
        for (int innings = 0; innings <= match->currentInningsIndex; ++innings)
            if (const InningsData& data = match->inningsData[static_cast<std::size_t>(innings)]; data.teamId_Batting == team)
                words = fmt::format("{} ({})", ToScore(data), ToOvers(data.TeamBallsFaced));
        // Without a ball or a run in the first innings both scores stay blank, so nobody reads a
        // score of zero that was never played.
        SetWords(score, hasScore ? words : "");
    };
    show(m_UserSign, m_UserScore, match->userTeam);
    show(m_OpponentSign, m_OpponentScore, match->opponentTeam);
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    ShowPlayers(m_UserPlayers, seats.GetNames(seats.GetOwnSide()), match->userTeam);
    ShowPlayers(m_OpponentPlayers, seats.GetNames(seats.GetOtherSide()), match->opponentTeam);
}

// Place i shows gain i. With 3 gains and 7 places, places 0 to 2 are filled and 3 to 6 are hidden.
// Gains beyond the last place aren't drawn, so a new kind of reward may need another place in the
// scene.
void MultiplayerMatchResult::ShowGains(const std::vector<Gain>& gains)
{
    SetShown(m_RewardText, !gains.empty());
    for (std::size_t i = 0; i < m_Gains.size(); ++i)
    {
        SetShown(m_Gains[i], i < gains.size());
        if (i >= gains.size())
            continue;
        const GameObject& place = *m_Gains[i].Get();
        // The children are found by name and used without a check, so each place in the scene
        // needs "Icon", "Amount" and "Note" with the matching components.
        place.FindPath("Icon")->Get<Icon>()->SetIcon(gains[i].icon);
        place.FindPath("Amount")->Get<Text>()->SetText(gains[i].amount);
        place.FindPath("Note")->Get<Text>()->SetText(gains[i].note);
    }
}

// Shows the heading even if there are no gains or the match was lost. It must be called after
// UpdateView, which would hide it again in those cases.
void MultiplayerMatchResult::SetRewardLine(std::string_view words)
{
    SetShown(m_RewardText, true);
    m_RewardText.Get()->Get<Text>()->SetText(words);
}

// Also runs for the hardware back button. The connection is ended before the match is left, and
// after Close no member of this screen is used. Without a running match, closing is all that
// remains to do.
void MultiplayerMatchResult::OnNextButtonClick()
{
    SoundManager::Instance().StopAllSound();
    MLManager::Instance().Disconnect();
    Close();
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetFlow().LeaveMatch();
}

void MultiplayerMatchResult::OnClickReport()
{
    // The flag is false while a report is on its way and after it has succeeded, so a second click
    // ends here.
    if (!canReportOpponent)
        return Toasts::Raise("YOU CAN NOT REPORT");
    // Nothing is sent or blocked until the player says yes. After "No" the report can still be
    // made.
    PopupBuilder::Reset()
        .SetTitle("Report player")
        .SetDescription("ARE YOU SURE, YOU WANT TO REPORT ?")
        .SetButton("Yes", WhileAlive(*this, [this] { OnSubmitReport(); }))
        .SetSafeButton("No")
        .Show();
}

// Names a single player of the other side, even if two play there. Derived screens can choose
// another one, and null means that OnSubmitReport sends nothing.
const SeatedPlayer* MultiplayerMatchResult::FindReported() const
{
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    return seats.GetHomePlayer(seats.GetOtherSide());
}

void MultiplayerMatchResult::OnSubmitReport()
{
    constexpr int ReportedForPlay = 1, Done = 200;

    const SeatedPlayer* reported = FindReported();
    if (!reported)
        return;
    // Cleared before the request goes out, so that a second click can't send another report while
    // the answer is awaited.
    canReportOpponent = false;
    AppService::ReportPlayer({ MLManager::Instance().GetSeats().GetOwnUser(), reported->user, ReportedForPlay },
                             [view = Handle<MultiplayerMatchResult>(this)](int status) {
                                 // The answer may come after the screen has closed. The toast
                                 // needs no screen and is always raised, but the flag is given
                                 // back only if the screen still exists and the report failed.
                                 Toasts::Raise(status == Done ? "REPORTED SUCCESSFULLY" : "Reporting Failed");
                                 if (view && status != Done)
                                     view.Get()->canReportOpponent = true;
                             });
}
