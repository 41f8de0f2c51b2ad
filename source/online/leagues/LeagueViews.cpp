/*
 * Fills the league screen and three popups from the state that Leagues, the user's profile and the
 * league table hold. The screen requests no standings itself: it shows the list that Leagues last
 * stored, and joins each player's position with the reward table for the user's own rank. Two of
 * the popups are opened through a static ShowIfDue, which takes the step that should follow. If it
 * returns true, that step runs when the popup is closed with OnOk; if it returns false, the step
 * was dropped and the caller has to go on by itself.
 */
#include "online/leagues/LeagueViews.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "economy/items/MatchRewards.h"
#include "economy/rewards/UIRewardItem.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/LongList.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "online/leagues/Leagues.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/bars/StoreEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

REFLECT(UIMPLeaugeLeaderboardView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_List);
    FIELD(m_Ladder);
    FIELD(m_OwnRow);
    FIELD(m_LeagueTint);
    FIELD(m_LeagueIcon);
    FIELD(m_LeagueName);
    FIELD(m_LeagueTimer);
    FIELD(m_InfoPanel);
    FIELD(m_InfoText);
    METHOD(ShowInfo);
    METHOD(CloseInfo);
    METHOD(ShowTrophies);
}
REFLECT(LeagueRewardPopup)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_LeagueName);
    FIELD(m_LeagueIcon);
    FIELD(m_Rewards);
    FIELD(m_Note);
    METHOD(OnOk);
}
REFLECT(MeritRulesPopup)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Rules);
    FIELD(m_UsersMerits);
}
REFLECT(LeagueChangePopup)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Promotion);
    FIELD(m_Demotion);
    FIELD(m_Icons);
    FIELD(m_Names);
    METHOD(OnOk);
}

namespace
{
MPPlayerRank GetOwnRank()
{
    return GameManager::Instance()->GetUserProfile().mPPlayerRank;
}

// The colour of the rank's league, behind its name
Color GetTint(MPPlayerRank rank)
{
    Color color = GameDataReader::GetColor(rank);
    color.alpha = 0.3f;
    return color;
}

// The row must have a part of this name with a Text on it, since neither is checked.
void Write(const GameObject& row, std::string_view name, const std::string& words)
{
    row.FindBelow(name)->Get<Text>()->SetPlainText(words);
}

void ShowPart(const GameObject& row, std::string_view name, bool isShown)
{
    row.FindBelow(name)->SetActive(isShown);
}

// Takes the first table that lists the user's rank. Without one the result is empty, so
// GetRewardDataForRank gives null for every position and the rows show no reward.
MPRankLeagueRewardData FindRewards(const MPRankLeagueData& league)
{
    const auto table = std::ranges::find_if(league.rankBaseRewardData, [](const MPRankLeagueRewardData& one) {
        return std::ranges::count(one.leagueRankList, GetOwnRank()) > 0;
    });
    return table == league.rankBaseRewardData.end() ? MPRankLeagueRewardData() : *table;
}

// The server may name one of the store's pictures. Otherwise the first item's icon is shown.
void ShowRewardPicture(const GameObject& reward, const LeagueRewardData& band)
{
    const std::string picture    = "Store/" + band.rewardImageName;
    // The existence check needs the file's ending, while Load below gets the path without it.
    const bool        hasPicture = !band.rewardImageName.empty() && Resources::Get().GetExists(picture + ".png");
    ShowPart(reward, "Picture", hasPicture);
    ShowPart(reward, "Icon", !hasPicture);
    if (hasPicture)
        return reward.FindBelow("Picture")->Get<Image>()->SetSprite(Resources::Get().Load<Sprite>(picture));
    // Needs at least one item in the list. FillRow hides the reward and returns before this call
    // if there is none.
    const ItemAttributes& item = band.rewardList.front();
    reward.FindBelow("Icon")->Get<Icon>()->SetIcon(GameDataReader::Instance().GetItemSprite(item.type, item.subType));
}

// Rows of the table: a player's index in the list, or one of these lines.
constexpr int PromotionLine = -1, DemotionLine = -2;

// Nobody rises above the highest rank or falls below the lowest.
std::vector<int> ArrangeRows(const MPRankLeagueData& league, MPPlayerRank rank, int players)
{
    // A line goes in before the player at its limit. With 10 players, a bucket of 10, 3 going up
    // and 2 going down, the rows are 0, 1, 2, the promotion line, 3 to 7, the demotion line, 8, 9.
    // The demotion line is counted from the full bucket, so with only 6 players index 8 isn't
    // reached and the line is left out.
    std::vector<int> rows;
    for (int i = 0; i < players; ++i)
    {
        if (i == league.promotionRankLimit && rank != MPPlayerRank::Pro1)
            rows.push_back(PromotionLine);
        if (i == league.bucketSize - league.demotionRankLimit && rank != MPPlayerRank::Gully)
            rows.push_back(DemotionLine);
        rows.push_back(i);
    }
    return rows;
}

void CloseAndGoOn(AbstractAnimatableResuableUI& popup, std::function<void()>& onClose)
{
    // The step is taken out of the popup before it is called, because it may show the same popup
    // again and store a new step there. A second call also finds nothing left to run.
    const auto goOn = std::exchange(onClose, {});
    popup.Close();
    if (goOn)
        goOn();
}
}

void ShowPlace(const GameObject& row, int place)
{
    constexpr Color Medals[]{
        { 1, 1, 1, 0.08f }, { 1, 0.77f, 0.24f, 1 }, { 0.82f, 0.86f, 0.9f, 1 }, { 0.85f, 0.55f, 0.35f, 1 }
    };
    constexpr Color OnMedal{ 0.07f, 0.13f, 0.18f, 1 };
    // Index 0 is the faint colour for places without a medal, so place 4 and the unknown place 0
    // both use it. Both colours are set every time, because the row may have shown another place
    // before.
    const int       medal = place >= 1 && place <= 3 ? place : 0;
    row.FindBelow("Medal")->Get<Image>()->SetColor(Medals[medal]);
    row.FindBelow("Place")->Get<Text>()->SetColor(medal > 0 ? OnMedal : Color(1));
    Write(row, "Place", place > 0 ? std::to_string(place) : "-");
}

void UIMPLeaugeLeaderboardView::OnShow()
{
    AnalyticsEvent::Instance().OnProLeagueClick();
    CloseInfo();
    m_LeagueTint.Get()->SetColor(GetTint(GetOwnRank()));
    m_LeagueIcon.Get()->SetSprite(GameDataReader::GetLeagueIcon(GetOwnRank()));
    SetWords(m_LeagueName, GameDataReader::GetLeagueName(GetOwnRank()));
    // Without a running league there are no limits to draw the lines by, so the standings are left
    // as they are.
    if (const MPRankLeagueData* league = Leagues::Instance().GetRunningLeague())
        FillStandings(*league);
    FillLadder();
}

void UIMPLeaugeLeaderboardView::FillStandings(const MPRankLeagueData& league)
{
    const std::vector<PlayerLBLeague>& players = Leagues::Instance().GetLeagueBoard().playerLeagueList;
    m_Rewards                                  = FindRewards(league);
    const std::vector<int> rows                = ArrangeRows(league, GetOwnRank(), static_cast<int>(players.size()));
    // The rows are copied into the handler, but the players are captured by reference. Leagues may
    // replace or empty its list later, for example after a change of account, so the index is
    // checked against the current size before a row is filled.
    m_List.Get()->Show(static_cast<int>(rows.size()), [this, rows, &players](GameObject& row, int index) {
        const int kind = rows[static_cast<std::size_t>(index)];
        ShowPart(row, "Entry", kind >= 0);
        ShowPart(row, "Promotion", kind == PromotionLine);
        ShowPart(row, "Demotion", kind == DemotionLine);
        if (kind >= 0 && static_cast<std::size_t>(kind) < players.size())
            FillRow(row, players[static_cast<std::size_t>(kind)]);
    });

    const Account* user = Accounts::Instance().GetUser();
    // The user's entry is shown a second time in a row of its own, outside the list. That row is
    // hidden if the list doesn't contain him.
    const auto     own  = std::ranges::find(players, user ? user->id : "", &PlayerLBLeague::Id);
    SetShown(m_OwnRow, own != players.end());
    if (own != players.end())
        FillRow(*m_OwnRow.Get(), *own);
    SetWords(
        m_InfoText,
        fmt::format(
            "Every match one against one brings league points, except against friends or if one side gives up right away. When "
            "the league ends, the first {} with at least {} points go up, and the last {} of {} go down. Rewards wait in your "
            "inbox.",
            league.promotionRankLimit, league.minimumScoreToRankUp, league.demotionRankLimit, league.bucketSize));
}

void UIMPLeaugeLeaderboardView::FillRow(GameObject& row, const PlayerLBLeague& player)
{
    ShowPlace(row, player.Rank);
    Write(row, "Player", player.Name);
    Write(row, "Points", std::to_string(player.Score));

    // A player without a place has position 0, which no band starting at 1 contains, so he gets no
    // reward button.
    const LeagueRewardData* band   = m_Rewards.GetRewardDataForRank(player.Rank);
    GameObject&             reward = *row.FindBelow("Reward");
    reward.SetActive(band && !band->rewardList.empty());
    Button& button = *reward.Get<Button>();
    // The row may have been filled for another player before. Without this, one click would open
    // the rewards of both.
    button.onClick.Clear();
    // Past this point the band exists and its list has an item, which both ShowRewardPicture and
    // the click handler rely on.
    if (!reward.GetIsActive())
        return;
    ShowRewardPicture(reward, *band);
    // The handler keeps its own copy of the rewards, because the next FillStandings replaces
    // m_Rewards and the band with it.
    button.onClick.Add(*this, [rewards = band->rewardList] {
        Orvel::UI::PopupBuilder::ShowRewardsPopup(Language::Get().Translate("KEY_LEAGUE_REWARDS"), rewards, "OK", false, false);
    });
}

// Starts with the highest rank
void UIMPLeaugeLeaderboardView::FillLadder()
{
    // Counts the ranks from their numbers, so they must run from 0 without gaps and Pro1 must stay
    // the highest.
    constexpr int Ranks = static_cast<int>(MPPlayerRank::Pro1) + 1;
    // Turns the rank into a row counted from the top. If there were 6 ranks, rank number 2 would
    // be row 6 - 1 - 2 = 3, row 2 would be marked as next, and the list would be moved to row 1.
    // For the highest rank own is 0, and no row is marked as next.
    const int     own   = Ranks - 1 - static_cast<int>(GetOwnRank());
    m_Ladder.Get()->Show(Ranks, [own](GameObject& row, int index) {
        const auto rank = static_cast<MPPlayerRank>(Ranks - 1 - index);
        row.FindBelow("Tint")->Get<Image>()->SetColor(GetTint(rank));
        row.FindBelow("Icon")->Get<Image>()->SetSprite(GameDataReader::GetLeagueIcon(rank));
        row.FindBelow("Rank")->Get<Text>()->SetText(GameDataReader::GetLeagueName(rank));
        ShowPart(row, "Own", index == own);
        ShowPart(row, "Next", index == own - 1);
    });
    m_Ladder.Get()->ShowRow(std::max(own - 2, 0));
}

// The countdown runs to the moment when the league stops taking points, which is a buffer time
// before its end. GetOpenSeconds reaches 0 there, and the phase changes from Open to Closing. With
// no league at all the text stays as it is.
void UIMPLeaugeLeaderboardView::OnUpdate()
{
    const Leagues& leagues = Leagues::Instance();
    switch (leagues.GetPhase())
    {
    case Leagues::Phase::None: return;
    case Leagues::Phase::Open:
        return SetWords(m_LeagueTimer,
                        "Ends In : " + GameDataReader::GetFormatedTime(std::chrono::seconds(leagues.GetOpenSeconds())));
    case Leagues::Phase::Closing: return SetWords(m_LeagueTimer, "Fetching new ranks.");
    case Leagues::Phase::Ended: return SetWords(m_LeagueTimer, "Restart the game to update ranks.");
    }
}

void UIMPLeaugeLeaderboardView::ShowInfo()
{
    SetShown(m_InfoPanel, true);
}

void UIMPLeaugeLeaderboardView::CloseInfo()
{
    SetShown(m_InfoPanel, false);
}

void UIMPLeaugeLeaderboardView::ShowTrophies()
{
    constexpr const char* Board = "MultiplayerLeaderboards";
    constexpr float       Dim   = 0.5f;

    if (Leagues::Instance().GetPlace())  // the server has answered before
        return OpenScreen(*this, Board);
    // Must come before the request: if leaderboards are switched off, the handler is called at
    // once, and a blocker shown after that would not be hidden again.
    ResuableUIContainer::Show<Orvel::UI::FullScreenRaycastBlocker>()->UpdateView("FETCHING DATA...", Dim);
    Leagues::Instance().GetMultiplayerLeaderBoardData(WhileAlive(*this, [this](bool isDone) {
        // Hidden before the check below, or the blocker would stay up if the player has left this
        // screen while the answer was on its way.
        ResuableUIContainer::Hide<Orvel::UI::FullScreenRaycastBlocker>();
        if (!GetIsActiveAndEnabled())
            return;
        if (isDone)
            return OpenScreen(*this, Board);
        Orvel::UI::PopupBuilder::Reset()
            .SetTitle("ALERT!")
            .SetDescription("No data to show now please try after some time")
            .SetButton("Ok")
            .Show();
    }));
}

void UIMPLeaugeLeaderboardView::OnClickBack()
{
    if (m_InfoPanel.Get()->GetIsActive())
        CloseInfo();
    else
        AnimatableState::OnClickBack();
}

bool LeagueRewardPopup::ShowIfDue(std::function<void()> onClose)
{
    const int  trophies = GameManager::Instance()->GetUserWallet().Get(Wallet::Trophies);
    LeagueData reached;  // the highest new league, with the rewards of all new ones
    // GiveOnce stands last in the condition because it hands out the rewards, so every other test
    // has to pass first. Its key contains the league's name, so renaming a league makes it count
    // as a new one. A player without trophies gets nothing, even from a league that begins at 0.
    // With 350 trophies and new leagues at 0, 100 and 300, the rewards of all three are collected,
    // and the name and icon of the last one remain, which is the highest because the table
    // ascends.
    for (const LeagueData& league : MultiplayerLeaguesData::Get().leagues)
        if (trophies > 0 && league.lowerBound <= trophies && !league.rewards.empty() &&
            PurchaseManager::Instance().GiveOnce("multiplayer/league/" + league.name, league.rewards))
        {
            reached.name = league.name;
            reached.icon = league.icon;
            for (const ItemAttributes& reward : league.rewards)
                AddReward(reached.rewards, reward);
        }
    if (reached.rewards.empty())
        return false;
    auto* popup = ResuableUIContainer::Show<LeagueRewardPopup>();
    // SetGUI writes its own note and clears m_OnClose, so both have to be set after it.
    popup->SetGUI(reached);
    SetWords(popup->m_Note, "Your trophies have taken you to this league. Its rewards are yours!");
    popup->m_OnClose = std::move(onClose);
    return true;
}

void LeagueRewardPopup::SetGUI(const LeagueData& league)
{
    m_OnClose = {};
    SetWords(m_Note, "Everyone who reaches this league gets these once");
    SetWords(m_LeagueName, Utf8::ToUpper(league.name));
    m_LeagueIcon.Get()->SetSprite(GetLeaguePicture(league));
    // Goes through the slots of the popup, not the rewards: with 4 slots and 2 rewards the last
    // two slots are hidden. Rewards beyond the last slot aren't shown.
    for (std::size_t i = 0; i < m_Rewards.size(); ++i)
    {
        SetShown(m_Rewards[i], i < league.rewards.size());
        if (i >= league.rewards.size())
            continue;
        m_Rewards[i].Get()->Get<UIRewardItem>()->Init(league.rewards[i]);
        Write(*m_Rewards[i].Get(), "Amount", fmt::format("+{}", FormatAmount(league.rewards[i].value)));
    }
}

void LeagueRewardPopup::OnOk()
{
    CloseAndGoOn(*this, m_OnClose);
}

void MeritRulesPopup::OnShow()
{
    // These numbers only fill the text. Changing them here changes the words, not the rules.
    constexpr int LostByReport = 10, DaysOfBan = 3, BackEachDay = 3, MostMerits = 100;
    SetWords(m_Rules,
             fmt::format("Whoever is reported by another player of a match loses {} merits. Each day brings {} back. Without "
                         "any merits left, there are no matches against others for {} days.",
                         LostByReport, BackEachDay, DaysOfBan));
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    // The model counts the merits lost, so 20 of them are shown as 80 left. Without a model the
    // full 100 are shown.
    SetWords(m_UsersMerits, fmt::format("YOUR MERITS : {}", MostMerits - (model ? model->DeMerits : 0)));
}

bool LeagueChangePopup::ShowIfDue(std::function<void()> onClose)
{
    const std::optional<MPLeagueStatus> status = Leagues::Instance().GetLeagueStatusToShow();
    if (!status)
        return false;
    // Forgotten before the popup opens, so the result isn't shown again even if the game is closed
    // meanwhile. The status is a copy and stays usable.
    Leagues::Instance().ForgetLeagueStatus();
    auto* popup = ResuableUIContainer::Show<LeagueChangePopup>();
    // TakeStatus stores a result only if the rank has changed, so whatever isn't a promotion here
    // is a demotion.
    popup->SetPopupDetails(status->OldRank, status->Rank, status->Rank > status->OldRank);
    popup->m_OnClose = std::move(onClose);
    return true;
}

void LeagueChangePopup::SetPopupDetails(MPPlayerRank oldRank, MPPlayerRank newRank, bool isPromoted)
{
    SetShown(m_Promotion, isPromoted);
    SetShown(m_Demotion, !isPromoted);
    // Ordered by rank and not by time, so the lower one comes first for a demotion too, and only
    // the promotion and demotion parts tell the direction. m_Icons and m_Names need at least two
    // entries each.
    const std::array ranks{ std::min(oldRank, newRank), std::max(oldRank, newRank) };
    for (std::size_t i = 0; i < ranks.size(); ++i)
    {
        m_Icons[i].Get()->SetSprite(GameDataReader::GetLeagueIcon(ranks[i]));
        SetWords(m_Names[i], GameDataReader::GetLeagueName(ranks[i]));
    }
}

// The hardware back button ends up here as well, so the step that waits for the popup runs in that
// case too.
void LeagueChangePopup::OnOk()
{
    CloseAndGoOn(*this, m_OnClose);
}
