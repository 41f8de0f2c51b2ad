#include "online/team/MultiplayerProfileView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/text/Utf8.h"
#include "online/accounts/AccountManager.h"
#include "online/leagues/LeagueViews.h"
#include "online/leagues/Leagues.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/RankedLevels.h"
#include "online/ranked/RankedTiers.h"
#include "online/results/MultiplayerStatsData.h"
#include "online/team/RankBadgePanel.h"
#include "online/team/RankedProgressionView.h"
#include "online/team/TeamCreatorView.h"
#include "online/team/TeamStrip.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"

#include <fmt/format.h>

REFLECT(MultiplayerProfileView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TeamName);
    FIELD(m_Logo);
    FIELD(m_Rank);
    FIELD(m_Level);
    FIELD(m_Experience);
    FIELD(m_ExperienceFill);
    FIELD(m_Merits);
    FIELD(m_Tabs);
    FIELD(m_Results);
    FIELD(m_Columns);
    FIELD(m_Figures);
    FIELD(m_Tiles);
    METHOD(EditTeam);
    METHOD(OpenLadder);
    METHOD(OnClickSignOut);
    METHOD(ShowMeritRules);
}

namespace
{
constexpr int MostMerits = 100;

struct Figure
{
    const char* name;
    std::string value;
};

void Write(const GameObject& parent, std::string_view name, const std::string& value)
{
    if (const GameObject* text = parent.FindBelow(name))
        text->Get<Text>()->SetText(value);
}

// A percentage like "33.3", or "0" if `all` is 0
std::string GetPart(int part, int all)
{
    return all == 0 ? "0" : fmt::format("{:.4g}", std::nearbyint(1000.0 * part / all) / 10);
}

std::string GetMean(int sum, int count)
{
    return count == 0 ? "0" : fmt::format("{:.0f}", static_cast<double>(sum) / count);
}

OnlineResults Add(const OnlineResults& a, const OnlineResults& b)
{
    return { a.wonBattingFirst + b.wonBattingFirst,
             a.wonBattingSecond + b.wonBattingSecond,
             a.lostBattingFirst + b.lostBattingFirst,
             a.lostBattingSecond + b.lostBattingSecond,
             a.tied + b.tied,
             a.runsBattingFirst + b.runsBattingFirst,
             a.runsBattingSecond + b.runsBattingSecond };
}

OnlineResults Add(const StatsData::Kind& kind)
{
    return Add(kind.twoOvers, kind.fiveOvers);
}

OnlineResults AddAll(const StatsData& stats)
{
    return Add(Add(Add(stats.ranked), Add(stats.unranked)), Add(stats.friendly));
}

std::string GetLeaderboardTier()
{
    const int place = Leagues::Instance().GetPlace().value_or(0);
    if (place == 0)
        return "NA";
    const LeaderBoardTierData& table = GameDataReader::Instance().GetLeaderBoardTierData();
    std::string                name;
    RankedTiers::GetRankingWithinTier(table, place, RankedTiers::GetLeaderBoardTier(table, place), name);
    return name;
}

std::vector<Figure> GetTotals()
{
    const StatsData     stats = MultiplayerStatsData::GetData();
    const OnlineResults all   = AddAll(stats);
    return { { "MATCHES PLAYED", std::to_string(all.CountPlayed()) },
             { "MATCHES WON", std::to_string(all.CountWon()) },
             { "RUNS SCORED", std::to_string(all.runsBattingFirst + all.runsBattingSecond) },
             { "FOURS", std::to_string(stats.totalFours) },
             { "SIXES", std::to_string(stats.totalSixes) },
             { "FIFTIES", std::to_string(stats.totalFifties) },
             { "HUNDREDS", std::to_string(stats.totalHundreds) },
             { "WICKETS TAKEN", std::to_string(stats.totalWicketsTaken) },
             { "LONGEST SIX", fmt::format("{:.0f} m", stats.longestSix) },
             { "MATCHES ABANDONED", std::to_string(std::max(stats.matchesPlayed - all.CountPlayed(), 0)) } };
}

std::vector<Figure> GetFormat(int overs)
{
    const StatsData     stats = MultiplayerStatsData::GetData();
    const auto          kind  = overs == 5 ? &StatsData::Kind::fiveOvers : &StatsData::Kind::twoOvers;
    const OnlineResults one   = Add(Add(stats.ranked.*kind, stats.unranked.*kind), stats.friendly.*kind);
    const int           all   = AddAll(stats).CountPlayed();  // for 2 and 5 overs together
    const PitchType     pitch = MultiplayerStatsData::GetPreferredPitch(overs);
    return { { "AVERAGE RUNS SCORED BATTING 1ST",
               GetMean(one.runsBattingFirst, one.wonBattingFirst + one.lostBattingFirst + one.tied) },
             { "AVERAGE RUNS SCORED BATTING 2ND",
               GetMean(one.runsBattingSecond, one.wonBattingSecond + one.lostBattingSecond + one.tied) },
             { "WIN % BATTING 1ST", GetPart(one.wonBattingFirst, all) },
             { "WIN % BATTING 2ND", GetPart(one.wonBattingSecond, all) },
             { "PREFERRED PITCH TYPE", pitch == PitchType::None ? "NA" : Utf8::ToUpper(ToText(pitch)) } };
}
}

void MultiplayerProfileView::OnInitialize()
{
    for (std::size_t i = 0; i < m_Tabs.size(); ++i)
        m_Tabs[i].Get()->onChanged.Add(*this, [this, i](bool isOn) {
            if (isOn)
                FillFigures(static_cast<int>(i));
        });
    Leagues::onPlaceChanged.Add(*this, [this] {
        if (GetIsActiveAndEnabled())
            FillPlace();
    });
}

void MultiplayerProfileView::OnShow()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    m_TeamName.Get()->SetPlainText(model->name);
    ShowTeamLogo(m_Logo, model->s_logo_id, model->s_jer_id);
    SetWords(m_Merits, fmt::format("MERIT : {}", MostMerits - model->DeMerits));
    m_Tabs.front().Get()->SetIsOn(true);
    m_ExperienceFill.Get()->SetFillAmount(0);  // it grows from there
    FillPlace();
    FillFigures(0);
}

// Above the ladder the place on the leaderboard tells the level, and it may come later than the player.
void MultiplayerProfileView::FillPlace()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    const RankedProgressionLevelData& level = GetRankedLevel();
    m_Rank.Get()->Initialize(level.Rank, level.Level);
    SetWords(m_Level, GetLevelName(level));
    SetWords(m_Experience, GetIsAboveLadder() ? fmt::format("{:.0f} XP", model->exp)
                                              : fmt::format("{:.0f}/{} XP", model->exp, level.MaxValue));
    GrowExperienceBar(*m_ExperienceFill.Get());
    FillColumns();
}

void MultiplayerProfileView::FillColumns()
{
    const StatsData     stats = MultiplayerStatsData::GetData();
    const OnlineResults kinds[]{ Add(stats.ranked), Add(stats.unranked), Add(stats.friendly) };
    for (std::size_t i = 0; i < m_Columns.size(); ++i)
    {
        const OnlineResults& kind   = kinds[i];
        const GameObject&    column = *m_Columns[i].Get();
        Write(column, "MatchPlayedValue", std::to_string(kind.CountPlayed()));
        Write(column, "WonValue", std::to_string(kind.CountWon()));
        Write(column, "LostValue", std::to_string(kind.lostBattingFirst + kind.lostBattingSecond));
        Write(column, "WinPercentValue", GetPart(kind.CountWon(), kind.CountPlayed()) + "%");
        Write(column, "LeaderboardTierValue", GetLeaderboardTier());
    }
}

void MultiplayerProfileView::FillFigures(int page)
{
    SetShown(m_Results, page == 0);
    SetShown(m_Figures, page != 0);
    if (page == 0)
        return;
    const std::vector<Figure> figures = page == 1 ? GetTotals() : GetFormat(page == 2 ? 5 : 2);
    for (std::size_t i = 0; i < m_Tiles.size(); ++i)
    {
        SetShown(m_Tiles[i], i < figures.size());
        if (i >= figures.size())
            continue;
        Write(*m_Tiles[i].Get(), "Name", figures[i].name);
        Write(*m_Tiles[i].Get(), "Value", figures[i].value);
    }
}

void MultiplayerProfileView::EditTeam()
{
    TeamCreatorView::OpenEditor(*GetStateMachine());
}

void MultiplayerProfileView::ShowMeritRules()
{
    ResuableUIContainer::Show<MeritRulesPopup>();
}

void MultiplayerProfileView::OpenLadder()
{
    GetStateMachine()->SwitchState<RankedProgressionView>();
}

void MultiplayerProfileView::OnClickSignOut()
{
    AccountManager::AskToSignOut(*this);
}
