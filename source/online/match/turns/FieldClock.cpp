/*
 * Keeps one budget of seconds per over for changing the field, and keeps it in step between the
 * devices. The device whose field screen opens or closes raises an event, and the others answer an
 * opening with a timer that shows their players a waiting message. While either side of this is
 * active, OnFrame drains the budget, so each device counts the same change for itself. A new
 * innings or over refills it.
 */
#include "online/match/turns/FieldClock.h"

#include "core/defines/MatchDefines.h"
#include "core/timers/TimerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/fielding/FieldSettingScreen.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "online/match/RoleOwners.h"
#include "online/session/MLManager.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

#include <cmath>

using namespace MLEventCodes;
using Protocol::Table;

REFLECT(FieldClock)
{}

namespace
{
constexpr float kMaxFieldChangeTime = 60;  // seconds an over
constexpr float LeastToOpen         = 2;

std::string DescribeWait(float seconds, bool isPartners)
{
    if (MLManager::Instance().GetIsSpectating())
        return fmt::format("PLEASE WAIT, A PLAYER IS \nCHANGING THE FIELD, {:.0f} SECONDS...", seconds);
    if (isPartners)
        return fmt::format("PLEASE WAIT, OTHER PLAYER IS \nCHANGING THE FIELD, {:.0f} SECONDS...", seconds);
    if (Has(GameManager::Instance()->GetMatchType(), Defines::MatchType::_2PVS2P))
        return fmt::format("PLEASE WAIT, OTHER TEAM IS \nCHANGING THE FIELD, {:.0f} SECONDS...", seconds);
    return fmt::format("PLEASE WAIT...\nOPPONENT IS CHANGING THE FIELD, {:.0f} SECONDS...", seconds);
}

// If a player is gone, that is told in the same place. A spectator can leave meanwhile.
void ShowWait(float seconds, bool isPartners)
{
    const MLManager& session = MLManager::Instance();
    // While somebody is missing, the timer runs on but writes nothing, so it doesn't overwrite
    // that notice.
    if (session.GetAreAllHere())
        CommonUIHandler::Instance().SetMLInfoActive(true, DescribeWait(seconds, isPartners), !session.GetIsSpectating());
}
}

void FieldClock::OnCreate()
{
    m_FieldChangeTimerPerOver = kMaxFieldChangeTime;
    m_Wait                    = &GetGameObject().Add<TimerUtil>();
    MatchEvents::Get().onInningsBegun.Add(this, &FieldClock::Refill);
    MatchEvents::Get().onOverEnded.Add(this, &FieldClock::Refill);
    MatchEvents::Get().onRunUp.Add(this, &FieldClock::EndWait);  // a spectator who lost his line may have missed its end
    MLManager::Instance().GetEvents().onEvent.Add(this, &FieldClock::OnEvent);
}

void FieldClock::OnDestroy()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().GetEvents().onEvent.RemoveAll(this);
}

void FieldClock::Refill(const MatchInfo&)
{
    m_FieldChangeTimerPerOver = kMaxFieldChangeTime;
}

bool FieldClock::GetIsChanging() const
{
    return m_IsOpen || m_Wait.Get()->IsTimerRunning;
}

void FieldClock::OnFrame()
{
    // What is used stays used until the next refill: after a change of 20 seconds, a second one in
    // the same over starts with 40.
    if (GetIsChanging())
        m_FieldChangeTimerPerOver -= MLManager::Instance().GetRealSeconds();
    if (!m_Screen)
        m_Screen = GameObject::FindFirst<FieldSettingScreen>();
    if (m_Screen)
        UpdateScreen();
}

void FieldClock::UpdateScreen()
{
    FieldSettingScreen& screen = *m_Screen.Get();
    const bool          isOpen = screen.GetIsOpen();
    // The exchange stores the new state and compares it with the old one, so an event goes out
    // once for each opening or closing and not in each frame.
    if (isOpen != std::exchange(m_IsOpen, isOpen))
    {
        Table news{ { Params[0], isOpen } };
        if (isOpen)
            news.Set(Params[1], m_FieldChangeTimerPerOver);
        MLManager::Instance().GetEvents().RaiseEvent(kFieldChange, std::move(news));
    }
    if (isOpen)
    {
        screen.ShowTimeLeft(fmt::format("TIMER PER OVER: {:.0f} SECONDS...", std::max(m_FieldChangeTimerPerOver, 0.0f)));
        // Closing isn't announced here. A later frame finds the screen closed, and the comparison
        // above then sends the event.
        if (m_FieldChangeTimerPerOver <= 0)
            screen.Close();
    }
    // With two seconds or less the arrangement is told that time is up, although a screen that is
    // already open may stay until zero.
    if (PresetFieldingArrangement* field = GamePlayController::Instance()->GetPresetFieldingArrangement())
        field->isOutOfTime = m_FieldChangeTimerPerOver <= LeastToOpen;
}

void FieldClock::EndWait()
{
    // The message place is shared with other notices, so it is cleared only if a wait was really
    // running here.
    if (std::exchange(m_Wait.Get()->IsTimerRunning, false))
        CommonUIHandler::Instance().SetMLInfoActive(false);
}

void FieldClock::OnEvent(const RoomEvent& event)
{
    const Table*        data   = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    const MatchInfo*    match  = GamePlayController::Instance()->GetMatchInfo();
    // A player who asks for the running match has restarted, so his field screen is gone.
    const bool          isRestarted = event.code == KSpecMatchData && data && data->GetEntries().empty();
    if ((event.code != kFieldChange && !isRestarted) || !data || !sender || !match)
        return;
    const bool opens = data->Get<bool>(Params[0]);
    // An opening or a restart matters only if it comes from the player who bowls now, because the
    // field is his to set.
    if ((opens || isRestarted) && GetRoleOwners(*match, MLManager::Instance().GetSeats()).bowler != sender)
        return;  // another player sets the field
    // The sender can shorten the wait but not extend it: if he reports 50 seconds and 45 are left
    // here, the wait is 45. A closing or a restart gives 0, which only ends the wait.
    const float left = opens ? std::min(data->Get<float>(Params[1]), m_FieldChangeTimerPerOver) : 0;
    EndWait();
    const bool isPartners = MLManager::Instance().GetSeats().GetIsOnOwnSide(sender->user);
    // std::min passes on a NaN that comes first, so a broken number from the network has to be
    // caught here, before it reaches the timer.
    if (std::isfinite(left) && left > 0)
        m_Wait.Get()->StartTimer(
            left, [isPartners](float seconds) { ShowWait(seconds, isPartners); },
            [] { CommonUIHandler::Instance().SetMLInfoActive(false); });
}
