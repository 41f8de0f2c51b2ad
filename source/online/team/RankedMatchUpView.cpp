/*
 * Takes the player from the search for an opponent to the start of an online match. Open stores
 * the search terms in a static and switches the state; OnShow clears the last round, and Prepare
 * draws the player's own side. When the two have met, the master draws the terms and sends them,
 * and the other device checks them against its own search. Team and terms may arrive in either
 * order: AgreeOnTerms starts the countdown once both are there, and OnUpdate runs it down to
 * StartMatch.
 */
#include "online/team/RankedMatchUpView.h"

#include "core/events/Toasts.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/buffs/MatchBuffs.h"
#include "online/contest/ContestViews.h"
#include "online/friends/MultiplayerFriendsPanel.h"
#include "online/leagues/Leagues.h"
#include "online/match/AgreedMatch.h"
#include "online/ranked/RankedEleven.h"
#include "online/session/MLManager.h"
#include "online/setup/OnlineSetup.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "online/team/RankedMatchUpWidgetView.h"
#include "online/tours/EntryFees.h"
#include "online/tours/MultiplayerToursMenu.h"
#include "online/tours/OverSelectionView.h"
#include "online/tours/ToursData.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"
#include "user/manager/StadiumScenes.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

using namespace MLEventCodes;
using Protocol::Table;

REFLECT(RankedMatchUpView)
{
    Base<MatchUpScreen>();
    FIELD(m_UserWidgetView);
    FIELD(m_OpponentWidgetView);
    FIELD(m_StadiumImage);
    FIELD(m_StadiumName);
    FIELD(m_OversText);
    FIELD(m_PrizePanel);
    FIELD(m_PrizeValue);
    FIELD(m_CostText);
    FIELD(m_MeritsText);
    FIELD(m_TimerText);
}

namespace
{
constexpr float SecondsBeforeMatch = 5;
constexpr float SecondsBeforeSetUp = 3;     // where the players choose their teams
constexpr float SecondsBeforeBack  = 2.5f;  // an opponent may be found at once
constexpr float SecondsOfFound     = 2;     // before the opponent's card
constexpr int   LastSeconds        = 10;    // of the search, in which the time blinks

using OnlineStep = AnalyticsEvent::OnlineStep;

// The detail is joined to the role without a separator, so a caller brings its own leading bar:
// "|4.2" from the host is reported as "host|4.2".
void ReportStep(OnlineStep step, const std::string& detail)
{
    const char* role = MLManager::Instance().GetIsMasterClient() ? "host" : "client";
    AnalyticsEvent::Instance().ReportOnlineStep(step, role + detail);
}

std::string GetGroundName(int stadium)
{
    return GameManager::Instance()->getStadiumName(static_cast<StadiumTags>(stadium));
}

// A rank only means something while a league is running.
bool GetHasLeagues()
{
    // The remote switch can hide the rank even while a league is running.
    return Leagues::Instance().GetRunningLeague() && !RemoteConfigHandler::Instance().disableMPRankLeaderBoard;
}
}

void RankedMatchUpView::Open(IUIStateMachine& menu, const SearchTerms& terms)
{
    // Stored before the switch, because the view reads the terms from its first call on, even to
    // decide what stands in the opponent's place.
    s_Terms = terms;
    menu.SwitchState<RankedMatchUpView>();
}

void RankedMatchUpView::OnShow()
{
    // AgreeOnTerms only asks whether these two are set, so a team or terms left from an earlier
    // search would count as an answer of the new opponent.
    m_Opponent.reset();
    m_Terms.reset();
    m_SecondsToMatch = -1;
    backBtn.Get()->GetGameObject().SetActive(false);
    // Calls from an earlier visit may still be pending. Without this the back button could appear
    // before its 2.5 seconds are over, or an opponent's card could come too early.
    CancelCalls(&RankedMatchUpView::ShowBackButton);
    CancelCalls(&RankedMatchUpView::ShowOpponent);
    CallLater(&RankedMatchUpView::ShowBackButton, SecondsBeforeBack);
    ShowInvitation(GetIsInviting());
    m_OpponentWidgetView.Get()->ShowFindingOpponent(!GetIsInviting());  // the code is shown in its place
    MatchUpScreen::OnShow();
}

void RankedMatchUpView::Prepare()
{
    MatchBuffs& buffs = MatchBuffs::Instance();
    // Matches that aren't ranked are played without equipped buffs. The choice must be emptied
    // before the player's own side is drawn from it below.
    if (!GetIsRankedMatch(s_Terms.type))
        buffs.SetEquipped({});
    // The opponent's slots are emptied below and stay so until this event comes; ShowBuffs then
    // fills them.
    buffs.onOpponentsKnown.AddOnce(this, &RankedMatchUpView::ShowBuffs);
    m_UserWidgetView.Get()->ShowBuffs(buffs.GetEquipped());
    m_OpponentWidgetView.Get()->ShowBuffs({});
    // The player's own team must be known before Prepare runs. Between friends the rank is left
    // out even while a league is running.
    m_UserWidgetView.Get()->UpdateView(*m_OwnTeam, GetHasLeagues() && !GetIsWithFriend());
    ShowTerms();

    AnalyticsEvent::Instance().MultiplayerMatchMakingInit(false, GetTourGround());
    if (const TourData* tour = ToursData::Instance().GetActive())
        ReportStep(OnlineStep::Tour, fmt::format("|{}|{}", s_Terms.rank, GetGroundName(tour->stadiumIndex)));
    ReportStep(OnlineStep::Search, "");
    // Start of the waiting time that OnEvent reports when the opponent's team arrives.
    m_ShownAt = Clock::Get().GetRealSeconds();
}

void RankedMatchUpView::ShowBackButton()
{
    // Runs with a delay and asks again at that moment: if the players have met in the meantime,
    // the button stays hidden.
    backBtn.Get()->GetGameObject().SetActive(!GetHasMet());
}

// True for the player who invites a friend: the room then has his own code.
bool RankedMatchUpView::GetIsInviting()
{
    // Opening a room isn't enough: the room's code must be the user's own. Without an account the
    // answer is false.
    const Account* user = Accounts::Instance().GetUser();
    return s_Terms.opensRoom && user && user->code == s_Terms.room;
}

// Matches for MP, without a tour
bool RankedMatchUpView::GetIsUnranked()
{
    return s_Terms.type == Defines::MatchType::MULTIPLAYER || s_Terms.type == Defines::MatchType::WORLDCUP_EVENT;
}

// What they play for, as far as it is known: a friend's terms come with him.
void RankedMatchUpView::ShowTerms()
{
    const ToursData& tours   = ToursData::Instance();
    // Two lookups with different purposes. The tour decides about the prize and is null with a
    // friend or in an unranked match; the place only gives the ground, and for a host it comes
    // from the rank in his search terms.
    const TourData*  tour    = GetIsWithFriend() || GetIsUnranked() ? nullptr : tours.GetActive();
    const TourData*  place   = s_Terms.opensRoom ? tours.Find(s_Terms.rank, true) : tour;
    // Agreed terms win over what was expected from the tour, so a second call after the agreement
    // corrects the screen. With neither, -1 hides the picture and empties the name.
    const int        stadium = m_Terms ? m_Terms->stadium : place ? place->stadiumIndex : -1;
    const int        overs   = m_Terms ? m_Terms->overs : s_Terms.overs;
    m_StadiumImage.Get()->GetGameObject().SetActive(stadium >= 0);
    if (stadium >= 0)
    {
        const std::string scene =
            GetStadiumSceneName(static_cast<StadiumTags>(stadium), MemoryTier::MemoryTier1, StadiumMode::Morning);
        m_StadiumImage.Get()->LoadSprite("UI/Grounds/" + scene);
    }
    SetWords(m_StadiumName, stadium >= 0 ? GetGroundName(stadium) : "");
    // A guest in a friend's room doesn't know the number of overs until the terms come, so his
    // text stays empty. A host, or a player in an open search, sees the number he asked for at
    // once.
    SetWords(m_OversText, m_Terms || !GetIsWithFriend() || s_Terms.opensRoom ? fmt::format("{} OVERS MATCH", overs) : "");
    SetShown(m_PrizePanel, tour != nullptr);
    SetWords(m_PrizeValue, tour ? FormatAmount(tour->GetPrize(overs)) : "");

    // The contest has named its fee on the screen before.
    const bool isFree = (GetIsWithFriend() && !s_Terms.opensRoom) || s_Terms.type == Defines::MatchType::WORLDCUP_EVENT;
    // A guest in a friend's room is shown no cost, and a fee of 0 leaves the text empty as well.
    const int  fee    = isFree ? 0 : GetEntryFee(s_Terms.type);
    SetWords(m_CostText, fee > 0 ? fmt::format("COST {} MP", fee) : "");
    SetWords(m_MeritsText, GetIsUnranked() ? DescribeMerits() : "");
}

// The room says on which tour its host plays. After an invitation there is none.
bool RankedMatchUpView::GetIsOnFriendsTour()
{
    // A missing property reads as -1, which gives the same answer as a room made without a tour.
    // Rank 0 is a valid tour.
    const Protocol::Table& room = MLManager::Instance().GetClient().GetRoom().properties;
    return GetIsWithFriend() && room.Get<std::int32_t>(ROOM_PROP_CREATER_RANK, -1) >= 0;
}

// A ranked match or a friend's tour begins at once with the players' own teams; in others each player chooses a team first.
bool RankedMatchUpView::GetChoosesTeams()
{
    return !GetIsRankedMatch(s_Terms.type) && !GetIsOnFriendsTour();
}

void RankedMatchUpView::Leave(std::string_view message)
{
    Toasts::Raise(message);
    // Written on each way through here, so leaving for another reason also clears the mark of an
    // earlier cancel.
    MultiplayerToursMenu::delaysPlay = m_IsCancelled;
    // The order of the tests matters. Matches with a friend are sorted out first, whatever their
    // type, and the event must come before the unranked test, which is true for it too and would
    // lead to the choice of overs.
    if (m_IsCancelled && GetIsInviting())
        MultiplayerToursMenu::Open(*GetStateMachine(), true);  // where the room was made
    else if (GetIsWithFriend())
        GetStateMachine()->SwitchState<MultiplayerFriendsPanel>();
    else if (s_Terms.type == Defines::MatchType::WORLDCUP_EVENT)
        GetStateMachine()->SwitchState<WorldCupEventMainMenuView>();
    else if (GetIsUnranked())
        GetStateMachine()->SwitchState<OverSelectionView>();
    else if (ToursData::Instance().GetActive())
        GetStateMachine()->SwitchState<MultiplayerToursMenu>();
    else
        GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
}

std::string_view RankedMatchUpView::DescribeSearch(RankBasedMatchmakingState step) const
{
    using enum RankBasedMatchmakingState;
    // Unranked types share one text for both waiting steps; their other steps are answered by the
    // switch below.
    if (GetIsUnranked() && (step == FINDING || step == WAITING))
        return "FINDING MATCH";
    switch (step)
    {
    case FINDING:
        // A guest who has typed a code waits for the room: his friend has nothing left to accept.
        return !GetIsWithFriend() ? "FINDING MATCH..." : s_Terms.opensRoom ? "CREATING CHALLENGE..." : "FINDING ROOM...";
    case WAITING: return GetIsWithFriend() ? "WAITING FOR FRIEND TO ACCEPT CHALLENGE..." : "WAITING FOR PLAYERS TO JOIN...";
    case CANCELED: return "CANCELING...";
    case MATCHED: return GetIsWithFriend() ? "CHALLENGE ACCEPTED" : "FOUND MATCH";
    default: return "";
    }
}

void RankedMatchUpView::OnUpdate()
{
    // Drawn before the returns below, so the time is refreshed in each phase of the screen.
    ShowTime();
    // Needed for more than speed: the last frame usually takes the countdown below 0, which
    // otherwise means that the players haven't agreed, and the view would go back to waiting for
    // answers.
    if (m_HasLoaded)
        return;
    if (m_SecondsToMatch < 0)
        return WaitForAnswers();
    m_SecondsToMatch -= Clock::Get().GetUnscaledFrameSeconds();
    // Rounded up, so that 4.2 seconds left read as 5 and each number stands for the second that is
    // still running.
    SetStatus(fmt::format("STARTING MATCH IN {:.0f}", std::max(std::ceil(m_SecondsToMatch), 0.0f)));
    if (m_SecondsToMatch <= 0)
        StartMatch();
}

void RankedMatchUpView::StartMatch()
{
    // Opponent and terms are both set here: the countdown leaves -1 only in AgreeOnTerms, which
    // asks for the two first.
    const AgreedMatch match{ .type         = s_Terms.type,
                             .own          = *m_OwnTeam,
                             .opponent     = *m_Opponent,
                             .terms        = *m_Terms,
                             .isMaster     = m_IsMaster,
                             .isWithFriend = GetIsWithFriend(),
                             .opensRoom    = s_Terms.opensRoom };
    // Set before the match is handed over: from here on OnEvent drops what the room still sends,
    // and OnUpdate no longer counts.
    m_HasLoaded = true;
    if (GetChoosesTeams())
        OnlineSetup::Begin(match, { *m_OwnTeam }, { *m_Opponent });
    else
        EnterAgreedMatch(match);
}

void RankedMatchUpView::ShowTime()
{
    const MatchSearch& search  = MLManager::Instance().GetSearch();
    const int          seconds = static_cast<int>(search.GetSecondsLeft());
    Text*              text    = m_TimerText.Get();
    // The timer text is optional; without it there is nothing to draw.
    if (!text)
        return;
    text->SetText(search.GetIsSearching() && !GetIsWithFriend() ? fmt::format("{:02} secs", seconds) : "");
    // Whole seconds alternate, so 10 is red, 9 is plain and 8 is red again. The fraction has been
    // cut off, so the blinking starts at 10.9 seconds left.
    text->SetColor(seconds <= LastSeconds && seconds % 2 == 0 ? Color(1, 0, 0, 1) : Color(1));
}

// Empty for a player who joins a friend's room: the friend has chosen the ground.
std::string RankedMatchUpView::GetTourGround()
{
    const ToursData& tours = ToursData::Instance();
    const TourData*  tour  = s_Terms.opensRoom ? tours.Find(s_Terms.rank, true) : tours.GetActive();
    return tour ? GetGroundName(tour->stadiumIndex) : "";
}

void RankedMatchUpView::OnClickBack()
{
    // Reported only while a search is running and hasn't been cancelled yet, so that further
    // presses don't count again. The test comes before the base class handles the press.
    if (MLManager::Instance().GetSearch().GetIsSearching() && !m_IsCancelled)
        AnalyticsEvent::Instance().MultiplayerMatchMakingInit(true, GetTourGround());
    MatchUpScreen::OnClickBack();
}

// One end can send two reports. A guest whose friend's room fails sends both, the second with
// "Yes" and "Join"; an open search that runs out sends only the second, with "No" and an empty
// role. A wanted end sends neither.
void RankedMatchUpView::OnTerminated(bool isWanted)
{
    if (!isWanted && GetIsWithFriend() && !s_Terms.opensRoom)  // the friend's room can't be joined
        AnalyticsEvent::Instance().MultiplayerMatchMakingInit(false, GetTourGround());
    if (!isWanted)  // a cancelled search hasn't run out of time
        AnalyticsEvent::Instance().MultiplayerTimerunout(GetTourGround(), GetIsWithFriend() ? "Yes" : "No",
                                                         !GetIsWithFriend()  ? ""
                                                         : s_Terms.opensRoom ? "Create"
                                                                             : "Join");
    MatchUpScreen::OnTerminated(isWanted);
}

// The tests narrow down step by step: a wanted end with a friend, another end with a friend, a
// wanted end of an open search, and last an open search that found nobody. Only a guest who has
// cancelled himself reads of a cancelled matchmaking in the first case; a host reads the other
// text.
std::string_view RankedMatchUpView::DescribeEnd(bool isWanted) const
{
    if (GetIsWithFriend() && isWanted)
        return m_IsCancelled && !s_Terms.opensRoom ? "MATCHMAKING CANCELLED" : "HOST CANCELLED THE CHALLENGE";
    if (GetIsWithFriend())
        return s_Terms.opensRoom ? "YOUR FRIEND HASN'T COME" : "UNABLE TO FIND YOUR FRIEND'S ROOM";
    if (isWanted)
        return "MATCHMAKING CANCELLED";
    return GetIsUnranked() ? "FAILED TO FIND A SUITABLE MATCH, PLEASE TRY AGAIN LATER!"
                           : "MATCHMAKING TIMED OUT: NO OPPONENT FOUND";
}

// A friend who doesn't come is told with a popup: the player may have put the device aside for the two minutes.
void RankedMatchUpView::OnNobodyFound(bool isWanted)
{
    if (isWanted || !GetIsWithFriend())
        return MatchUpScreen::OnNobodyFound(isWanted);
    // This way out doesn't pass through Leave: no toast is raised, since the popup carries the
    // message, and delaysPlay keeps its value.
    GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
    Orvel::UI::PopupBuilder::Reset().SetTitle("NO MATCH FOUND").SetDescription(DescribeEnd(false)).SetButton("OK").Show();
}

void RankedMatchUpView::OnPlayerLeft()
{
    Leave("YOUR OPPONENT HAS LEFT");
}

void RankedMatchUpView::OnMet()
{
    MatchUpScreen::OnMet();
    m_IsMaster = MLManager::Instance().GetIsMasterClient();
    // The opponent's team may have come before this call, and then the search figure must not take
    // its place.
    if (!m_Opponent)
        m_OpponentWidgetView.Get()->ShowFindingOpponent(true);  // in the place of the friend's code
    // Only one device may draw the terms, or the two could play different matches. The other one
    // receives them in OnEvent.
    if (!m_IsMaster)
        return;
    m_Terms = DrawTerms(s_Terms.overs,
                        GetIsWithFriend() ? ToursData::Instance().Find(s_Terms.rank, true) : ToursData::Instance().GetActive());
    // The master keeps his own copy and doesn't wait for this event to come back; OnEvent takes
    // settings only on the other device.
    MLManager::Instance().GetEvents().RaiseEvent(kMatchSettings, ToTable(*m_Terms));
    ShowTerms();
}

void RankedMatchUpView::OnEvent(const RoomEvent& event)
{
    const Table* data = std::get_if<Table>(&event.payload);
    // Events without a table and those that come after the start are dropped. A repeated team or a
    // second set of terms gets further but matches neither branch below, so the first one stays.
    if (!data || m_HasLoaded)
        return;
    if (event.code == kRankedSharedDataSync && !m_Opponent)
    {
        m_Opponent = ReadTeam(*data);
        // A team that can't be read or has no players ends the visit before its card is scheduled
        // and before AgreeOnTerms is asked.
        if (!m_Opponent || m_Opponent->eleven.empty())
            return Leave("YOUR OPPONENT'S TEAM CAN'T PLAY HERE");
        // Where teams are chosen next, only three seconds remain on this screen, so the card comes
        // without the usual pause of two.
        CallLater(&RankedMatchUpView::ShowOpponent, GetChoosesTeams() ? 0 : SecondsOfFound);
        SetStatus("SYNCING, PLEASE WAIT...");
        AnalyticsEvent::Instance().MultiplayerMatchmakingComplete(GetTourGround());
        ReportStep(OnlineStep::OpponentFound, fmt::format("|{:.1f}", Clock::Get().GetRealSeconds() - m_ShownAt));
    }
    else if (event.code == kMatchSettings && !m_IsMaster && !m_Terms)
    {
        m_Terms = ReadTerms(*data);
        // In a friend's room the friend has chosen the terms. Otherwise the terms must match the tour on which this player has
        // searched, whatever the other device sends.
        const TourData* tour = ToursData::Instance().GetActive();
        // For a search of 5 overs on a tour at stadium 3, terms of 5 overs at stadium 4 are
        // refused. Without an active tour only the overs are compared.
        const bool isOurs    = m_Terms && m_Terms->overs == s_Terms.overs && (!tour || m_Terms->stadium == tour->stadiumIndex);
        if (!m_Terms || (!GetIsWithFriend() && !isOurs))
            return Leave("YOUR OPPONENT'S MATCH CAN'T BE PLAYED HERE");
        ShowTerms();
    }
    AgreeOnTerms();
}

void RankedMatchUpView::AgreeOnTerms()
{
    // Asked after each event that gets through, since either half may be the last to arrive. The
    // last test keeps a later event from restarting the countdown or announcing the buffs twice.
    if (!m_Opponent || !m_Terms || m_SecondsToMatch >= 0)
        return;
    m_SecondsToMatch = GetChoosesTeams() ? SecondsBeforeSetUp : SecondsBeforeMatch;
    MatchBuffs::Instance().Announce();
}

void RankedMatchUpView::ShowOpponent()
{
    if (m_Opponent)
        m_OpponentWidgetView.Get()->UpdateView(*m_Opponent, GetHasLeagues() && !GetIsWithFriend());
}

void RankedMatchUpView::ShowBuffs()
{
    m_OpponentWidgetView.Get()->ShowBuffs(MatchBuffs::Instance().GetOpponents());
}
