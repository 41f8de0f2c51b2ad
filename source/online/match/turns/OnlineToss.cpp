#include "online/match/turns/OnlineToss.h"

#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "online/match/MatchLink.h"
#include "online/session/MLManager.h"
#include "presentation/screens/GamePlayUIController.h"
#include "setup/prematch/Toss.h"
#include "setup/prematch/UITossSelection.h"
#include "telemetry/AnalyticsEvent.h"

using namespace MLEventCodes;
using Defines::TossResult;
using Protocol::Table;

REFLECT(OnlineToss)
{}

namespace
{
constexpr const char* Result = Params[0];  // from the sender's point of view
constexpr const char* Call   = Params[1];  // 0 heads, 1 tails; missing: the event is the winner's choice

constexpr std::size_t MostTossEvents = 4;

// The end of a reported step of this player, who only watched and had no countdown.
constexpr const char* WithoutCountdown = "|manual|0";

// With the outcome for both calls, or only those of tails could be evaluated
void ReportOpponentsCall(bool isHeads, bool isWon)
{
    AnalyticsEvent::Instance().ReportOnlineStep(AnalyticsEvent::OnlineStep::TossCall,
                                                std::string(isHeads ? "heads|" : "tails|") + (isWon ? "win" : "loss") +
                                                    WithoutCountdown);
}
}

void OnlineToss::OnCreate()
{
    MLManager::Instance().GetEvents().onEvent.Add(this, &OnlineToss::OnEvent);
}

void OnlineToss::JoinScreen(UITossSelection& screen)
{
    const MatchSeats&   seats   = MLManager::Instance().GetSeats();
    const SeatedPlayer* own     = seats.Find(seats.GetOwnUser());
    m_Screen                    = &screen;
    const SeatedPlayer* partner = seats.GetPartner(seats.GetOwnUser());
    screen.PlayOnline({ .calls         = own && own == GetCaller(),
                        .chooses       = own && own == GetChooser(true),
                        .facesComputer = !GetChooser(false),
                        .hasPartner    = partner != nullptr,
                        .partnerCalls  = partner && partner == GetCaller() });
    screen.onCalled.Add(*this, [](TossResult toss, int face) {
        MLManager::Instance().GetEvents().RaiseEvent(
            kTossSelection, { { Result, static_cast<std::int32_t>(toss) }, { Call, static_cast<std::int32_t>(face) } });
    });
    screen.onChosen.Add(*this, [](TossResult toss) {
        MLManager::Instance().GetEvents().RaiseEvent(kTossSelection, { { Result, static_cast<std::int32_t>(toss) } });
    });
}

void OnlineToss::OnDestroy()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().GetEvents().onEvent.RemoveAll(this);
}

// The second player calls; in a match of two teams of two, the first.
const SeatedPlayer* OnlineToss::GetCaller() const
{
    const std::vector<SeatedPlayer>& players = MLManager::Instance().GetSeats().GetPlayers();
    if (players.empty())
        return nullptr;
    return players.size() == 2 ? &players[1] : &players.front();
}

const SeatedPlayer* OnlineToss::GetChooser(bool isOwnSide) const
{
    const MatchSeats&   seats  = MLManager::Instance().GetSeats();
    const SeatedPlayer* first  = seats.GetHomePlayer(isOwnSide ? seats.GetOwnSide() : seats.GetOtherSide());
    const SeatedPlayer* caller = GetCaller();
    return first && caller && GetSide(caller->seat) == GetSide(first->seat) ? caller : first;
}

const SeatedPlayer* OnlineToss::FindAwaited() const
{
    const UITossSelection* screen = m_Screen.Get();
    if (!screen || !screen->GetGameObject().GetIsActiveInScene())
        return nullptr;
    if (screen->GetAwaitsCall())
        return GetCaller();
    return screen->GetAwaitsChoice() ? GetChooser(screen->GetIsWon()) : nullptr;
}

void OnlineToss::OnEvent(const RoomEvent& event)
{
    if (event.code == kTossSelection && m_Events.size() < MostTossEvents)
        m_Events.push_back(event);
    // A player who asks for the running match has restarted, and can't take part in the toss any more.
    const Table*        data   = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    if (event.code == KSpecMatchData && sender && data && data->GetEntries().empty())
        m_Returned = sender->user;
    // If it has found the others still waiting at the entry, it has begun the match with them.
    if (event.code == kClientStateSync && sender && sender->user == m_Returned)
        m_Returned.clear();
}

// All remaining devices answer for that player, and must get the same result.
void OnlineToss::AnswerForReturned()
{
    const SeatedPlayer* awaited = FindAwaited();
    if (!awaited || awaited->user != m_Returned)
        return;
    const bool       isCall    = m_Screen.Get()->GetAwaitsCall();
    const bool       isOwnSide = MLManager::Instance().GetSeats().GetIsOnOwnSide(m_Returned);
    Random           luck      = MatchLink::MakeCommonLuck();
    const bool       isFirst   = luck.Int(0, 2) == 0;
    const TossResult theirs    = isCall    ? DrawTossBetweenPlayers(luck)
                                 : isFirst ? TossResult::kUserWonTheTossAndDecidedToBat
                                           : TossResult::kUserWonTheTossAndDecidedToBowl;
    const TossResult toss      = isOwnSide ? theirs : ChangeTossResultForOpponent(theirs);
    if (isCall)
        m_Screen.Get()->TakeCall(toss, isFirst ? 0 : 1);
    else
        m_Screen.Get()->TakeChoice(toss);
}

void OnlineToss::OnFrame()
{
    GamePlayUIController* screens = GamePlayUIController::Instance();
    if (auto* screen = screens && !m_Screen ? dynamic_cast<UITossSelection*>(screens->GetScreen("UITossSelection")) : nullptr)
        JoinScreen(*screen);
    while (!m_Events.empty() && screens && screens->CheckIsCurrentState<UITossSelection>())
    {
        const RoomEvent event = std::move(m_Events.front());
        m_Events.pop_front();
        Take(event);
    }
    AnswerForReturned();
}

void OnlineToss::Take(const RoomEvent& event)
{
    const Table*        data   = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    if (!data || !sender)
        return;
    const bool          isOwnSide = MLManager::Instance().GetSeats().GetIsOnOwnSide(sender->user);
    const auto          theirs    = static_cast<TossResult>(data->Get<std::int32_t>(Result));
    const TossResult    toss      = isOwnSide ? theirs : ChangeTossResultForOpponent(theirs);
    const std::int32_t* call      = data->Find<std::int32_t>(Call);
    const bool          isResult =
        theirs >= TossResult::kUserWonTheTossAndAwaitingChoice && theirs <= TossResult::kOpponentWonTheTossAndAwaitingChoice;
    if (call && sender == GetCaller() && isResult && (*call == 0 || *call == 1))
    {
        const int coinFace = GetHasUserWonToss(theirs) ? *call : 1 - *call;
        m_Screen.Get()->TakeCall(toss, coinFace);
        if (MLManager::Instance().GetSeats().GetPlayers().size() == 2 && !isOwnSide)
            ReportOpponentsCall(coinFace == 0, GetHasUserWonToss(toss));
    }
    // After a lost line each player repeats what he has sent, so the winner's choice may come before the other one's call.
    else if (!call && sender == GetChooser(isOwnSide) && GetIsTossDecided(theirs) && GetHasUserWonToss(theirs) &&
             (m_Screen.Get()->GetIsWon() == isOwnSide || !m_Screen.Get()->GetIsCalled()))
    {
        if (!isOwnSide)
            AnalyticsEvent::Instance().ReportOnlineStep(AnalyticsEvent::OnlineStep::OpponentsChoice,
                                                        std::string(GetDoesUserBatFirst(toss) ? "bat" : "ball") +
                                                            WithoutCountdown);
        m_Screen.Get()->TakeChoice(toss);
    }
}
