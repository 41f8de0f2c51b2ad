/*
 * Lists the partnerships of the current innings, with two animated bars in each row. UIPartnership
 * fills the totals, finds one common scale for the bars, and passes each row its pair through
 * PartnershipRow::Show. Show writes the texts at once but only stores the bar lengths; OnFrame
 * then lets the bars grow to them.
 */
#include "presentation/graphs/UIPartnership.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/MatchInfo.h"
#include "match/statistics/StatsManager.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(PartnershipRow)
{
    FIELD(m_Figures);
    FIELD(m_InMark);
    FIELD(m_Name1);
    FIELD(m_Runs1);
    FIELD(m_Name2);
    FIELD(m_Runs2);
    FIELD(m_TotalRun);
    FIELD(m_TotalBalls);
    FIELD(m_ImageRunBar1);
    FIELD(m_ImageRunBar2);
}

REFLECT(UIPartnership)
{
    Base<GraphScreen>();
    FIELD(m_Team);
    FIELD(m_RunRate);
    FIELD(m_Extras);
    FIELD(m_Overs);
    FIELD(m_Total);
    FIELD(m_Rows);
}

void PartnershipRow::Show(const partnerShipData* pair, int fullRuns, bool isUnbroken)
{
    SetShown(m_Figures, pair != nullptr);
    SetShown(m_InMark, pair && isUnbroken);
    if (!pair)
        return;
    SetWords(m_Name1, Utf8::ToUpper(pair->firstPlayerName));
    SetWords(m_Name2, Utf8::ToUpper(pair->secondPlayerName));
    SetWords(m_Runs1, std::to_string(pair->firstPlayerRuns));
    SetWords(m_Runs2, std::to_string(pair->secondPlayerRuns));
    SetWords(m_TotalRun, std::to_string(pair->partnershipRuns));
    SetWords(m_TotalBalls, fmt::format("({})", pair->partnershipBalls));
    // `fullRuns` is a divisor and must be above 0; FillGraph passes at least 30. With 60, runs of
    // 45 and 15 become shares of 0.75 and 0.25.
    m_Shares = Vector2(pair->firstPlayerRuns, pair->secondPlayerRuns) / static_cast<float>(fullRuns);
    // Going back to 0 is what starts the growth in OnFrame; at 1 the row rests.
    m_Grown  = 0;
}

void PartnershipRow::OnFrame()
{
    constexpr float GrowSeconds = 0.7f;

    if (m_Grown >= 1 || !m_ImageRunBar1 || !m_ImageRunBar2)
        return;
    // Unscaled time keeps the bars growing at the same pace when the game's time is slowed or
    // stopped. The cap at 1 makes the last step land exactly on the final lengths.
    m_Grown              = std::min(1.f, m_Grown + Clock::Get().GetUnscaledFrameSeconds() / GrowSeconds);
    const Vector2 shares = m_Shares * glm::smoothstep(0.f, 1.f, m_Grown);
    m_ImageRunBar1.Get()->SetFillAmount(shares.x);
    m_ImageRunBar2.Get()->SetFillAmount(shares.y);
}

void UIPartnership::FillGraph(const MatchInfo& match, StatsManager& statistics)
{
    const InningsData& book = match.GetInnings();
    if (TeamSign* team = m_Team.Get())
        team->Show(book.teamId_Batting);
    SetWords(m_RunRate, "RUN RATE " + ToShortRate(book.TotalRuns, book.TeamBallsFaced));
    SetWords(m_Extras, fmt::format("EXTRAS {}", book.Extras));
    SetWords(m_Overs, "OVERS " + ToOvers(book.TeamBallsFaced));
    SetWords(m_Total, fmt::format("TOTAL {}-{}", book.TotalRuns, book.TeamWickets));

    // The longest bar fills its width, unless all are short: most partnerships are, and must still be told apart.
    const Partnerships& pairs    = statistics.GetPartnerships(match.currentInningsIndex);
    int                 fullRuns = 30;
    // The scale is shared by the rows, so bars can be compared between partnerships. If the best
    // batsman made 24, it stays 30 and his bar fills 0.8 of its width.
    for (const partnerShipData& pair : pairs)
        fullRuns = std::max({ fullRuns, pair.firstPlayerRuns, pair.secondPlayerRuns });
    // A pair's index is the number of wickets that fell before it: with 3 down, the pair at index
    // 3 is the unbroken one. An empty first name marks a pair that hasn't begun.
    for (std::size_t i = 0; i < std::min(m_Rows.size(), pairs.size()); ++i)
        if (PartnershipRow* row = m_Rows[i].Get())
            row->Show(pairs[i].firstPlayerName.empty() ? nullptr : &pairs[i], fullRuns,
                      static_cast<int>(i) == book.TeamWickets);
}
