#include "online/team/RankedMatchUpView.h"

#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"
#include "online/friends/MultiplayerFriendsPanel.h"
#include "online/ranked/RankedEleven.h"
#include "online/session/MLManager.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "online/team/RankedCard.h"
#include "online/tours/ToursData.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"

#include <fmt/format.h>

using namespace MLEventCodes;
using Protocol::Table;

REFLECT(RankedMatchUpView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_UserLogo);
    FIELD(m_UserName);
    FIELD(m_OpponentLogo);
    FIELD(m_OpponentPanel);
    FIELD(m_OpponentTeamName);
    FIELD(m_SyncingText);
    FIELD(m_TimerText);
    FIELD(m_InviteFriendPanel);
}

namespace
{
constexpr float SecondsBeforeMatch = 5;
constexpr float LongestAgreement   = 60;
constexpr int   LastSeconds        = 10;  // of the search: they blink
}

void RankedMatchUpView::Open(IUIStateMachine& menu, const SearchTerms& terms)
{
    s_Terms = terms;
    menu.SwitchState<RankedMatchUpView>();
}

void RankedMatchUpView::OnShow()
{
    m_OwnTeam = GetOwnTeam();
    m_Opponent.reset();
    m_Terms.reset();
    m_SecondsToAgree = -1;
    m_SecondsToMatch = -1;
    m_HasLoaded      = false;
    m_IsCancelled    = false;
    SetShown(m_OpponentPanel, false);
    // Whoever was invited comes without a code.
    const Account* user = Accounts::Instance().GetUser();
    SetShown(m_InviteFriendPanel, s_Terms.opensRoom && user && user->code == s_Terms.room);

    MLManager& session = MLManager::Instance();
    session.onMLEvent.Add(this, &RankedMatchUpView::OnMLEvent);
    session.onForfeit.Add(this, &RankedMatchUpView::OnForfeit);
    session.GetEvents().onEvent.Add(this, &RankedMatchUpView::OnEvent);
    session.GetSearch().onChanged.Add(this, &RankedMatchUpView::UpdateStatus);
    session.GetSearch().onTerminated.Add(this, &RankedMatchUpView::OnTerminated);

    if (!m_OwnTeam)
        return Leave("YOUR TEAM HAS NO ELEVEN");
    ShowTeamLogo(m_UserLogo, m_OwnTeam->logo, m_OwnTeam->jersey);
    m_UserName.Get()->SetPlainText(m_OwnTeam->name);
    session.EstablishConnection();
    if (session.GetLocalUserState() == MLState::kNone)
        return;  // refused at once, and left
    session.StartMatchMaking(s_Terms);
}

void RankedMatchUpView::OnHide()
{
    MLManager& session = MLManager::Instance();
    session.onMLEvent.RemoveAll(this);
    session.onForfeit.RemoveAll(this);
    session.GetEvents().onEvent.RemoveAll(this);
    session.GetSearch().onChanged.RemoveAll(this);
    session.GetSearch().onTerminated.RemoveAll(this);
    if (!m_HasLoaded)
        session.Disconnect();
}

void RankedMatchUpView::Leave(std::string_view message)
{
    Toasts::Raise(message);
    if (GetIsWithFriend())
        GetStateMachine()->SwitchState<MultiplayerFriendsPanel>();
    else
        GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
}

void RankedMatchUpView::UpdateStatus()
{
    using enum RankBasedMatchmakingState;
    switch (MLManager::Instance().GetSearch().GetState())
    {
    case FINDING: return SetWords(m_SyncingText, "FINDING MATCH...");
    case WAITING:
        return SetWords(m_SyncingText,
                        GetIsWithFriend() ? "WAITING FOR FRIEND TO ACCEPT CHALLENGE..." : "WAITING FOR PLAYERS TO JOIN...");
    case CANCELED: return SetWords(m_SyncingText, "CANCELING...");
    case MATCHED: return SetWords(m_SyncingText, GetIsWithFriend() ? "CHALLENGE ACCEPTED" : "FOUND MATCH");
    default: return;
    }
}

void RankedMatchUpView::OnUpdate()
{
    ShowTime();
    if (m_HasLoaded)
        return;
    const float seconds = Clock::Get().GetUnscaledFrameSeconds();
    if (m_SecondsToMatch < 0)
    {
        if (m_SecondsToAgree >= 0 && (m_SecondsToAgree -= MLManager::Instance().GetRealSeconds()) < 0)
            Leave("YOUR OPPONENT HAS LEFT");
        return;
    }
    m_SecondsToMatch -= seconds;
    SetWords(m_SyncingText, fmt::format("STARTING MATCH IN {:.0f}", std::max(std::ceil(m_SecondsToMatch), 0.0f)));
    if (m_SecondsToMatch > 0)
        return;
    m_HasLoaded = true;
    UpdateContractsAtMatchStart(RankedTeamType::RankedDefaultTeam);
    PrepareOnlineMatch(*m_OwnTeam, *m_Opponent, *m_Terms, m_IsMaster);
    PayForOnlineMatch();
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}

void RankedMatchUpView::ShowTime()
{
    const MatchSearch& search  = MLManager::Instance().GetSearch();
    const int          seconds = static_cast<int>(search.GetSecondsLeft());
    Text*              text    = m_TimerText.Get();
    if (!text)
        return;
    text->SetPlainText(search.GetIsSearching() && !GetIsWithFriend() ? fmt::format("{:02} secs", seconds % 60) : "");
    text->SetColor(seconds <= LastSeconds && seconds % 2 == 0 ? Color(1, 0, 0, 1) : Color(1));
}

void RankedMatchUpView::OnClickBack()
{
    const bool isSearching = MLManager::Instance().GetSearch().GetIsSearching();
    if (isSearching)
    {
        m_IsCancelled = true;
        MLManager::Instance().GetSearch().Cancel();
    }
    else if (!m_Opponent)
        Leave("MATCHMAKING CANCELLED");
}

void RankedMatchUpView::OnTerminated(bool isWanted)
{
    if (!m_IsCancelled && !MLManager::Instance().GetClient().GetIsConnected())
        return Leave("ONLINE MATCHES NEED A SERVER");
    if (!GetIsWithFriend())
        return Leave(isWanted ? "MATCHMAKING CANCELLED" : "MATCHMAKING TIMED OUT: NO OPPONENT FOUND");
    if (isWanted)
        return Leave("HOST CANCELLED THE CHALLENGE");
    Leave(s_Terms.opensRoom ? "YOUR FRIEND HASN'T COME" : "UNABLE TO FIND YOUR FRIEND'S ROOM");
}

void RankedMatchUpView::OnForfeit(bool)
{
    if (!m_HasLoaded)  // otherwise the match says so
        Leave("YOUR OPPONENT HAS LEFT");
}

void RankedMatchUpView::OnMLEvent(const MLEventData& news)
{
    MLManager& session = MLManager::Instance();
    if (news.Parameters.contains(MLManagerEvents::kMasterServerAuthFailed))
        return Leave("ONLINE MATCHES NEED A SERVER");
    if (!news.Parameters.contains(MLManagerEvents::kSwitchScene))
        return;
    m_IsMaster = session.GetIsMasterClient();
    SetShown(m_InviteFriendPanel, false);
    m_SecondsToAgree = LongestAgreement;
    session.SetLocalUserState(MLState::kMasterIDReceived);
    session.GetEvents().RaiseEvent(kRankedSharedDataSync, ToTable(*m_OwnTeam));
    if (!m_IsMaster)
        return;
    m_Terms = DrawTerms(s_Terms.overs, ToursData::Instance().GetActive());
    session.GetEvents().RaiseEvent(kMatchSettings, ToTable(*m_Terms));
}

void RankedMatchUpView::OnEvent(const RoomEvent& event)
{
    const Table* data = std::get_if<Table>(&event.payload);
    if (!data || m_HasLoaded)
        return;
    if (event.code == kRankedSharedDataSync && !m_Opponent)
    {
        m_Opponent = ReadTeam(*data);
        if (!m_Opponent)
            return Leave("YOUR OPPONENT'S TEAM CAN'T PLAY HERE");
        SetShown(m_OpponentPanel, true);
        ShowTeamLogo(m_OpponentLogo, m_Opponent->logo, m_Opponent->jersey);
        m_OpponentTeamName.Get()->SetPlainText(m_Opponent->name);
    }
    else if (event.code == kMatchSettings && !m_IsMaster && !m_Terms)
    {
        m_Terms = ReadTerms(*data);
        // In a friend's room he has chosen. Otherwise the stake is that of the tour on which the player has looked for an opponent,
        // whatever the other device says.
        const TourData* tour   = ToursData::Instance().GetActive();
        const bool      isOurs = m_Terms && m_Terms->overs == s_Terms.overs && (!tour || m_Terms->stadium == tour->stadiumIndex);
        if (!m_Terms || (!GetIsWithFriend() && !isOurs))
            return Leave("YOUR OPPONENT'S MATCH CAN'T BE PLAYED HERE");
    }
    AgreeOnTerms();
}

void RankedMatchUpView::AgreeOnTerms()
{
    if (m_Opponent && m_Terms && m_SecondsToMatch < 0)
        m_SecondsToMatch = SecondsBeforeMatch;
}
