/*
 * Leads the players from the start of a search until their match takes over. OnShow listens to the
 * session, connects and starts the search; from then on news arrives through OnMLEvent, OnEvent
 * and OnTerminated. The news kSwitchScene leads to OnMet, which sets m_SecondsToAgree to 0 or
 * more, and this is what GetHasMet tests. WaitForAnswers then counts that time down. m_HasLoaded
 * decides in OnHide whether the connection is kept for the match.
 */
#include "online/setup/MatchUpScreen.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/friends/GameInvites.h"
#include "online/friends/InviteFriendPanel.h"
#include "online/match/turns/PingStatusView.h"
#include "online/session/MLManager.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/CommonUIHandler.h"
#include "ui/popup/PopupBuilder.h"

#include <fmt/format.h>

REFLECT(MatchUpScreen)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Status);
    FIELD(m_InviteFriendPanel);
}

void MatchUpScreen::OnShow()
{
    // An invitation may be accepted over any window.
    ResuableUIContainer::HideAllOfScene();
    Orvel::UI::PopupBuilder::Hide();
    CommonUIHandler::Instance().HideEarlierMessage();          // such as how the last search has ended
    ResuableUIContainer::Show<PingStatusView>()->MoveRight();  // the way back and the title are on the left

    // The values of an earlier search must go, because a leftover m_SecondsToAgree of 0 or more
    // would count as having met, and a leftover m_HasLoaded would make OnHide return early.
    m_OwnTeam                                    = GetOwnTeam(s_Terms.type);
    m_SecondsToAgree                             = -1;
    m_HasLoaded                                  = false;
    m_IsCancelled                                = false;
    AnalyticsEvent::Instance().isFriendsMode     = GetIsWithFriend();
    AnalyticsEvent::Instance().isJoinFriendsRoom = GetIsWithFriend() && !s_Terms.opensRoom;

    MLManager& session = MLManager::Instance();
    // The listeners come before EstablishConnection, because a refusal may be reported during that
    // call. OnHide removes them again.
    session.onMLEvent.Add(this, &MatchUpScreen::OnMLEvent);
    session.onForfeit.Add(this, &MatchUpScreen::OnForfeit);
    session.GetEvents().onEvent.Add(this, &MatchUpScreen::OnEvent);
    session.GetSearch().onChanged.Add(this, &MatchUpScreen::ShowStatus);
    session.GetSearch().onTerminated.Add(this, &MatchUpScreen::OnTerminated);

    if (!m_OwnTeam)
        return Leave("YOUR TEAM HAS NO ELEVEN");
    Prepare();
    session.EstablishConnection();
    if (session.GetLocalUserState() == MLState::kNone)
        return;  // the search was refused at once, and this screen was left
    session.StartMatchMaking(s_Terms);
}

void MatchUpScreen::OnHide()
{
    ResuableUIContainer::Hide<PingStatusView>();
    MLManager& session = MLManager::Instance();
    session.RemoveListener(this);
    if (m_HasLoaded)
        return;
    // This must be read before Disconnect. Without a connection at this point, no new one is
    // tried.
    const bool wasOnline = session.GetClient().GetIsConnected();
    session.Disconnect();
    if (wasOnline)
        session.EstablishConnection();  // the player is still in the menus, where friends can invite him
}

void MatchUpScreen::OnClickBack()
{
    MatchSearch& search = MLManager::Instance().GetSearch();
    // After the search, the way back works only if the players haven't met.
    if (!search.GetIsSearching())
        return GetHasMet() ? void() : Leave("MATCHMAKING CANCELLED");
    // Only the first click cancels. The screen stays until the search reports its end to
    // OnTerminated, because the server may still have to answer, and an opponent may have been
    // found already.
    if (!std::exchange(m_IsCancelled, true))
        search.Cancel();
}

void MatchUpScreen::ShowInvitation(bool isShown)
{
    SetShown(m_InviteFriendPanel, isShown);
    m_InviteFriendPanel.Get()->Get<InviteFriendPanel>()->SetRoom(s_Terms.room);
}

std::string MatchUpScreen::DescribeMerits()
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    // With 15 demerits the text shows 85.
    return team && team->DeMerits > 0 ? fmt::format("YOUR MERITS : {}", 100 - team->DeMerits) : "";
}

void MatchUpScreen::SetStatus(std::string_view words)
{
    SetWords(m_Status, words);
}

void MatchUpScreen::ShowStatus()
{
    const MatchSearch& search = MLManager::Instance().GetSearch();
    if (search.GetIsSearching() && !MLManager::Instance().GetClient().GetIsConnected())
        return SetStatus("ESTABLISHING CONNECTION");
    // A problem is shown only while the search runs. Once it has ended, OnTerminated passes the
    // problem to Leave.
    const bool             hasProblem = search.GetIsSearching() && !search.GetProblem().empty();
    const std::string_view words      = hasProblem ? search.GetProblem() : DescribeSearch(search.GetState());
    if (!words.empty())
        SetStatus(words);
}

void MatchUpScreen::OnMLEvent(const MLEventData& news)
{
    // The connection tells the reasons apart: if it is still open, the server has refused the
    // player himself. Only without it do the other two reasons come into question.
    if (news.Parameters.contains(MLManagerEvents::kMasterServerAuthFailed))
        return Leave(MLManager::Instance().GetClient().GetIsConnected() ? "YOU HAVE BEEN BANNED FROM MULTIPLAYER."
                     : MLManager::Instance().GetIsElsewhere()           ? "YOU'RE ONLINE ON ANOTHER DEVICE."
                                                                        : "COULD NOT REACH THE SERVER");
    if (const std::string words = MLManager::DescribeLostLine(news); !words.empty() && !m_HasLoaded)
        SetStatus(words);
    else if (news.Parameters.contains(MLManagerEvents::kConnectedToMasterServer) ||
             news.Parameters.contains(MLManagerEvents::kPlayerEnteredRoom) ||
             news.Parameters.contains(MLManagerEvents::kPlayerJoinedTheRoom))
        ShowStatus();  // the line is open, or back
    // This is tested apart from the status above, so news that also changes the status still leads
    // to OnMet.
    if (news.Parameters.contains(MLManagerEvents::kSwitchScene))
        OnMet();
}

void MatchUpScreen::OnMet()
{
    MLManager& session = MLManager::Instance();
    SetShown(m_InviteFriendPanel, false);
    backBtn.Get()->GetGameObject().SetActive(false);
    // GetChoice is at least 60, so GetHasMet is true from here on, and the way back does nothing.
    m_SecondsToAgree = session.GetPatience().GetChoice();
    session.SetLocalUserState(MLState::kMasterIDReceived);
    // The team is set here, because OnShow leaves before any search if there is none.
    session.GetEvents().RaiseEvent(MLEventCodes::kRankedSharedDataSync, ToTable(*m_OwnTeam));
}

void MatchUpScreen::WaitForAnswers()
{
    constexpr float SecondsBeforeTime = 5;  // the answers usually come at once

    const MLManager& session = MLManager::Instance();
    // The time stands still while not all players are here, so a lost line doesn't use it up.
    if (!GetHasMet() || !session.GetAreAllHere())
        return;
    m_SecondsToAgree -= session.GetRealSeconds();
    // Below 0, GetHasMet is false again, so OnPlayerLeft is called from here only once. With a
    // limit of 60 seconds, the countdown is shown as soon as fewer than 55 are left.
    if (m_SecondsToAgree < 0)
        OnPlayerLeft();
    else if (m_SecondsToAgree < session.GetPatience().GetChoice() - SecondsBeforeTime)
        SetStatus(fmt::format("FETCHING DATA, TIME REMAINING : {:.0f} SECONDS", m_SecondsToAgree));
}

void MatchUpScreen::OnForfeit(bool)
{
    if (!m_HasLoaded)  // otherwise the match handles it
        OnPlayerLeft();
}

// Goes from the most exact reason to the most general one. A search that ends unwanted with
// seconds left has stopped for lack of an answer, not because its time ran out. After a
// cancellation, a missing connection isn't reported as an error, since the player wanted to leave.
void MatchUpScreen::OnTerminated(bool isWanted)
{
    MLManager&         session = MLManager::Instance();
    const MatchSearch& search  = session.GetSearch();
    if (const std::optional<SearchTerms> other = search.GetOtherMatch())
    {
        Leave({});  // the question says what the friend waits for
        GameInvites::OfferMatch(*GetStateMachine(), *other);
    }
    else if (!search.GetProblem().empty())
        Leave(search.GetProblem());
    else if (!m_IsCancelled && !session.GetClient().GetIsConnected())
        Leave("COULD NOT REACH THE SERVER");
    else if (!isWanted && search.GetSecondsLeft() > 0)
        Leave("UNABLE TO REACH SERVER");
    else
        OnNobodyFound(isWanted);
}
