#include "online/team/MultiplayerLeaderboards.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/LongList.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/text/Utf8.h"
#include "online/hub/OnlineDoor.h"
#include "online/leagues/LeagueViews.h"
#include "online/leagues/Leagues.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/bars/StoreEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

REFLECT(MultiplayerLeaderboards)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_List);
    FIELD(m_Notice);
    FIELD(m_NoticeText);
    FIELD(m_Periods);
    FIELD(m_Own);
    FIELD(m_LeagueIcon);
    FIELD(m_LeagueName);
    FIELD(m_NextLeague);
    METHOD(PopulateLeagues);
}

namespace
{
int GetOwnTrophies()
{
    return GameManager::Instance()->GetUserWallet().Get(Wallet::Trophies);
}

const char* GetReasonForNoRows(const LeaderBoardData& board)
{
    if (board.success)
        return "Nobody has won a trophy yet. Be the first!";
    if (RemoteConfigHandler::Instance().disableMPRankLeaderBoard)
        return "LEADERBOARD IS UNDER MAINTENANCE";
    return OnlineDoor::Instance().GetLine() == OnlineDoor::Line::Open ? "No data to show now please try after some time"
                                                                      : "Leaderboards need a server. See the README.";
}

void ReportBest(const std::vector<PlayerData>& users)
{
    std::vector<std::string> best;
    for (std::size_t i = 0; i < std::min<std::size_t>(users.size(), 3); ++i)
        best.push_back(fmt::format("{}|{}", Utf8::ToUpper(users[i].Name), users[i].Trophies));
    AnalyticsEvent::Instance().MultiplayerLeaderboard(best);
}

void WriteRow(const GameObject& row, const PlayerData& player)
{
    ShowPlace(row, player.Rank);
    row.FindBelow("Player")->Get<Text>()->SetPlainText(Utf8::ToUpper(player.Name));
    row.FindBelow("Trophies")->Get<Text>()->SetPlainText(std::to_string(player.Trophies));
}
}

void MultiplayerLeaderboards::OnInitialize()
{
    for (std::size_t i = 0; i < m_Periods.size(); ++i)
        m_Periods[i].Get()->onChanged.Add(*this, [this, i](bool isOn) {
            if (isOn && GetIsActiveAndEnabled())
                Ask(static_cast<int>(i));
        });
}

void MultiplayerLeaderboards::OnShow()
{
    constexpr int First = static_cast<int>(Leagues::Board::AllTime);

    FillLeague();
    if (Toggle& allTime = *m_Periods[First].Get(); allTime.GetIsOn())
        Ask(First);
    else
        allTime.SetIsOn(true);  // which asks
}

// Another period may be chosen before the server has answered. Then only the last answer counts.
void MultiplayerLeaderboards::Ask(int period)
{
    m_Period = period;
    m_List.Get()->Show(0, {});
    SetShown(m_Own, false);
    SetShown(m_Notice, true);
    SetWords(m_NoticeText, "FETCHING DATA...");
    Leagues::Instance().GetBoard(static_cast<Leagues::Board>(period),
                                 WhileAlive(*this, [this, period](const LeaderBoardData& board) {
                                     if (m_Period == period)
                                         Fill(board);
                                 }));
}

void MultiplayerLeaderboards::Fill(const LeaderBoardData& board)
{
    const std::vector<PlayerData>& users = board.data.users;
    SetShown(m_Notice, !board.success || users.empty());
    SetWords(m_NoticeText, GetReasonForNoRows(board));
    FillOwnRow(board);
    if (m_Period == static_cast<int>(Leagues::Board::AllTime))  // the event is about the best of all
        ReportBest(users);
    if (!board.success)
        return;
    m_List.Get()->Show(static_cast<int>(users.size()),
                       [users](GameObject& row, int index) { WriteRow(row, users[static_cast<std::size_t>(index)]); });
}

// The player's own row shows the trophies of the wallet, because the leaderboard may not have him, or not his last win. Those of
// a day, week or month only the server knows.
void MultiplayerLeaderboards::FillOwnRow(const LeaderBoardData& board)
{
    const RankedUserModel* team        = RankedDataUpdater::Instance().GetModel();
    const bool             isOfAllTime = m_Period >= static_cast<int>(Leagues::Board::AllTime);  // the friends' one, too
    SetShown(m_Own, team && (board.success || isOfAllTime));
    if (!team)
        return;
    const PlayerData& own    = board.data.player;
    const auto        listed = std::ranges::find(board.data.users, own.Id, &PlayerData::Id);
    const bool        isIn   = !own.Id.empty() && listed != board.data.users.end();
    WriteRow(*m_Own.Get(), { .Rank     = own.Id.empty() ? 0 : own.Rank,
                             .Trophies = isOfAllTime ? GetOwnTrophies() : own.Trophies,
                             .Name     = isIn ? listed->Name : team->name });  // as it is in the list
}

void MultiplayerLeaderboards::FillLeague()
{
    const MultiplayerLeaguesData& all    = MultiplayerLeaguesData::Get();
    const LeagueData&             league = all.GetLeagueBasedOnLowerBound(GetOwnTrophies());
    const LeagueData*             next   = all.GetNextLeagueBasedOnLowerBound(GetOwnTrophies());
    SetWords(m_LeagueName, league.name);
    m_LeagueIcon.Get()->SetSprite(GetLeaguePicture(league));
    SetWords(m_NextLeague, next ? fmt::format("Next league at {} trophies", next->lowerBound) : "");
}

void MultiplayerLeaderboards::PopulateLeagues()
{
    ResuableUIContainer::Show<LeagueRewardPopup>()->SetGUI(
        MultiplayerLeaguesData::Get().GetLeagueBasedOnLowerBound(GetOwnTrophies()));
}

void MultiplayerLeaderboards::OnClickBack()
{
    if (std::exchange(isComingFromPlayerProfileView, false))
        OpenScreen(*this, "UIPlayerProfileView");
    else
        AnimatableState::OnClickBack();
}
