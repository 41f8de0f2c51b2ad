#include "online/four/Mode2Pvs2PMatchUpView.h"

#include "engine/reflection/Reflect.h"
#include "online/four/TeamRooms.h"
#include "online/session/MLManager.h"

REFLECT(Mode2Pvs2PMatchUpView)
{
    Base<TeamMatchUpView>();
}

void Mode2Pvs2PMatchUpView::BeginAgreement()
{
    SetStatus("SYNCING, PLEASE WAIT...");
    if (GetIsMaster())
        SetTerms({ .overs = Overs, .stadium = GetTeamRoom(static_cast<UserRoomType2Pvs2P>(GetTerms().rank)).stadium });
}

std::optional<TeamMatchUpView::Sides> Mode2Pvs2PMatchUpView::GetSides() const
{
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    if (seats.GetPlayers().empty() ||
        !std::ranges::all_of(seats.GetPlayers(), [this](const SeatedPlayer& player) { return FindTeam(&player); }))
        return std::nullopt;
    return Sides{ *FindTeam(seats.GetHomePlayer(seats.GetOwnSide())), *FindTeam(seats.GetHomePlayer(seats.GetOtherSide())) };
}
