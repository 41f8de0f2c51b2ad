/*
 * Leads the player through three menus to a match of one against one: the first picks unranked,
 * ranked or friends, the second a kind of team, and the third plays with that kind. The ways into
 * a match go through EnterMatch, which gets the match type and a callback that opens the next
 * screen. The kind of team is passed on as a RankedTeamType, whose number also serves as the index
 * into the experience of the teams and the progress bars.
 */
#include "online/team/RankedMenus.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TierTables.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/friends/MultiplayerFriendsPanel.h"
#include "online/leagues/Leagues.h"
#include "online/ranked/RankedEleven.h"
#include "online/ranked/RankedTeams.h"
#include "online/team/DiscardPlayerManagement.h"
#include "online/team/MatchEntry.h"
#include "online/team/PlayerManagementView.h"
#include "online/team/RankedProgressView.h"
#include "online/tours/EntryFees.h"
#include "online/tours/OverSelectionView.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

using Defines::MatchType;

REFLECT(OneVsOneView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_UnrankedFee);
    FIELD(m_FriendsFee);
    METHOD(OnUnranked);
    METHOD(OnRanked);
    METHOD(OnPlayWithFriends);
    METHOD(Open);
}
REFLECT(RankedMainMenuView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_RankedXPProgressBars);
    FIELD(m_RankedXPTexts);
    FIELD(m_LeagueTitle);
    METHOD(OnClickPlay);
    METHOD(OnClickManager);
    METHOD(Open);
}
REFLECT(RankedPlayMenuView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_ModeText);
    FIELD(m_Captain);
    FIELD(m_Rating);
    FIELD(m_Progress);
    METHOD(Play);
    METHOD(ManageYourTeam);
}

void OneVsOneView::OnShow()
{
    SetWords(m_UnrankedFee, fmt::format("COST {} MP", GetEntryFee(MatchType::MULTIPLAYER)));
    SetWords(m_FriendsFee, DescribeHostFee());
}

void OneVsOneView::OnUnranked()
{
    // The callback captures this view and asks for the state machine only when it runs, so the
    // view must still exist at that time.
    EnterMatch(*this, *GetStateMachine(), MatchType::MULTIPLAYER, [this] { OverSelectionView::Open(*GetStateMachine()); });
}

void OneVsOneView::OnRanked()
{
    GetStateMachine()->SwitchState<RankedMainMenuView>();
}

void OneVsOneView::OnPlayWithFriends()
{
    EnterMatch(*this, *GetStateMachine(), MatchType::FRIENDLY, [this] { MultiplayerFriendsPanel::Open(*GetStateMachine()); });
}

void RankedMainMenuView::OnShow()
{
    // Either of these two checks may have opened another screen, so nothing below may run after
    // it. This one is repeated on each visit, unlike the offer of duplicates.
    if (DiscardPlayerManagement::OpenIfFull(*GetStateMachine()))
        return;
    // Only once, so that a player who keeps his duplicates gets to the matches.
    if (!std::exchange(m_HasOfferedDuplicates, true) &&
        DiscardPlayerManagement::OpenForDuplicates(*GetStateMachine(), "RankedMainMenuView"))
        return;
    const RankedUserModel* model      = RankedDataUpdater::Instance().GetModel();
    const auto&            tiers      = GameDataReader::Instance().GetPlayerTierData().playerTierDictionary;
    constexpr int          GOLD1_TIER = 14;
    const auto             goal       = tiers.find(GOLD1_TIER);
    SetWords(m_LeagueTitle, GetRankedPremierLeagueTitle());
    // The league title is already set at this point and doesn't depend on the model; only the bars
    // need the player's data and the tier.
    if (!model || goal == tiers.end())
        return;
    const int most = goal->second.maxPP;
    for (std::size_t i = 0; i < m_RankedXPProgressBars.size(); ++i)
    {
        // The bar's index is the kind of team. Only the default team has its maximum raised by
        // one, and one that is divisible by ten, such as 100, stays as it is.
        const bool isSeason = static_cast<RankedTeamType>(i) == RankedTeamType::RankedDefaultTeam;
        ShowBar(i, model->teamExp[i], isSeason && most % 10 != 0 ? most + 1 : most);  // 99 becomes 100
    }
}

// The bar restarts from 0 on each call and grows to its value. It can't be more than full, though
// the text still gives the true numbers: 120 of 100 fills the bar and reads "XP : 120/100". A
// maximum of 0 counts as 1 in the division.
void RankedMainMenuView::ShowBar(std::size_t bar, int progress, int most)
{
    Image& fill = *m_RankedXPProgressBars[bar].Get();
    fill.SetFillAmount(0);
    Tweens::Get().Start({ fill,
                          &Image::GetFillAmount,
                          &Image::SetFillAmount,
                          Clamp01(static_cast<float>(progress) / static_cast<float>(std::max(most, 1))),
                          1.0f,
                          { .ease = Ease::InOutExpo } });
    SetWords(m_RankedXPTexts[bar], fmt::format("XP : {}/{}", progress, most));
}

// Before the first match with a kind of team, the player must choose its eleven.
void RankedMainMenuView::OnClickPlay(int number)
{
    // The number that comes with the click is the value of the enum itself, so the buttons must
    // follow its order.
    const auto team = static_cast<RankedTeamType>(number);
    if (GetHasSelectedSquad(team))
        RankedPlayMenuView::Open(*GetStateMachine(), team);
    else
        PlayerManagementView::Open(*GetStateMachine(), team);
}

void RankedMainMenuView::OnClickManager()
{
    PlayerManagementView::Open(*GetStateMachine());
}

void RankedPlayMenuView::Open(IUIStateMachine& menu, RankedTeamType team)
{
    // The kind is written into the target view by the callback; OnShow and both buttons of that
    // view work from it.
    menu.SwitchState<RankedPlayMenuView>([team](RankedPlayMenuView& view) { view.m_Team = team; });
}

void RankedPlayMenuView::OnShow()
{
    SetWords(m_ModeText, GetRankedMatchTitle(m_Team));
    const RankedPlayerDatum* captain = RankedDataUpdater::Instance().FindCaptain(m_Team);
    if (captain)
        m_Captain.Get()->SetPlainText(captain->Name);
    SetWords(m_Rating, fmt::format("{:.0f}", GetTeamPoints(GetSelectedSquad(m_Team))));
    // The tier table is handed over before the progress. Without a model no progress is set, and a
    // player without a place in a league gets rank 0.
    m_Progress.Get()->Initialize(GameDataReader::Instance().GetPlayerTierData());
    if (const RankedUserModel* model = RankedDataUpdater::Instance().GetModel())
        m_Progress.Get()->SetRankProgress(
            { .exp = model->teamExp[static_cast<std::size_t>(m_Team)], .rank = Leagues::Instance().GetPlace().value_or(0) });
}

void RankedPlayMenuView::Play()
{
    // The match type follows from the kind of team, and the tours are opened from the callback
    // only.
    EnterMatch(*this, *GetStateMachine(), GetRankedMatchType(m_Team), [this] { OpenTours(*this, *GetStateMachine(), m_Team); });
}

void RankedPlayMenuView::ManageYourTeam()
{
    PlayerManagementView::Open(*GetStateMachine(), m_Team);
}
