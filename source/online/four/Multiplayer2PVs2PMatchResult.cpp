#include "online/four/Multiplayer2PVs2PMatchResult.h"

#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "online/four/Mode2PVs2PRoomView.h"
#include "online/four/RoomReward.h"
#include "online/four/TeamRooms.h"
#include "online/session/MLManager.h"
#include "online/talk/MatchTalk.h"
#include "online/talk/ReportUserView.h"
#include "ui/framework/ResuableUIContainer.h"

#include <fmt/format.h>

REFLECT(Multiplayer2PVs2PMatchResult)
{
    Base<MultiplayerMatchResult>();
    FIELD(m_UserPartners);
    FIELD(m_OpponentPartners);
    FIELD(m_ObjectiveInfoRoot);
    FIELD(m_ObjectiveHeader);
    FIELD(m_ObjectiveInfo);
    FIELD(m_CollectButton);
    FIELD(m_NextBtn);
    METHOD(OnCollectRewards);
}

namespace
{
std::string_view GetResultForTeam(MatchResult result)
{
    switch (result)
    {
    case MatchResult::Won: return "YOU WON";
    case MatchResult::Lose: return "YOU LOST";
    case MatchResult::Draw: return "MATCH TIED";
    default: return "MATCH ENDED WITH NO RESULT";
    }
}
}

void Multiplayer2PVs2PMatchResult::UpdateView(const OnlineSummary& summary)
{
    constexpr int Needed = Mode2PVs2PRoomView::MaxMatchesForRewards;

    MultiplayerMatchResult::UpdateView(summary);
    SetResult(GetResultForTeam(summary.outcome.result));
    if (summary.outcome.result != MatchResult::Won)
        Console();
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    m_UserPartners.Get()->SetPlainText(Utf8::ToUpper(seats.GetNames(seats.GetOwnSide())));
    m_OpponentPartners.Get()->SetPlainText(Utf8::ToUpper(seats.GetNames(seats.GetOtherSide())));

    m_RoomType       = summary.stake.roomType;
    const int played = summary.outcome.roomMatches;
    SetShown(m_ObjectiveInfoRoot, m_RoomType > 0 && summary.outcome.result != MatchResult::None);
    SetWords(m_ObjectiveHeader, GetTeamRoom(static_cast<UserRoomType2Pvs2P>(m_RoomType)).objective);
    SetWords(m_ObjectiveInfo, fmt::format("{}/{} COMPLETED", played, Needed));
    ShowCollect(m_RoomType > 0 && played >= Needed);
}

void Multiplayer2PVs2PMatchResult::ShowCollect(bool isDue)
{
    SetShown(m_CollectButton, isDue);
    SetShown(m_NextBtn, !isDue);
}

void Multiplayer2PVs2PMatchResult::OnCollectRewards()
{
    ShowCollect(false);
    CollectRoomReward(m_RoomType, [view = Handle<Multiplayer2PVs2PMatchResult>(this)](bool isCollected) {
        Toasts::Raise(isCollected ? "REWARDS HAS BEEN COLLECTED SUCCESSFULLY" : "FAILED TO COLLECT REWARD, PLEASE TRY LATER");
        if (view && !isCollected)
            SetShown(view.Get()->m_CollectButton, true);  // the player can leave, and get it later
    });
}

void Multiplayer2PVs2PMatchResult::OnHardwareBackClick()
{
    Toasts::Raise("GOING TO PREVIOUS SCREEN NOT ALLOWED");
}

// Only players who have written or spoken can be reported.
void Multiplayer2PVs2PMatchResult::OnClickReport()
{
    ResuableUIContainer::Show<ReportUserView>()->UpdateView([](const std::string& user) {
        if (!MatchTalk::Instance().GetHasCommunicated(user))
            return Toasts::Raise("YOU CAN NOT REPORT THIS PLAYER");
        ReportUserView::Report(user);
    });
}
