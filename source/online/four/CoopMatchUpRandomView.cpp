/*
 * Settles a cooperative match: the master picks both teams and the difficulty in the choice panel,
 * while the other player sees a waiting message. The picked team ids go out as a kClientReadyState
 * event, and the receiving side takes them in TakeChoice. Both ways fill m_Sides, which GetSides
 * hands to the base class and which stays empty until a choice is made.
 */
#include "online/four/CoopMatchUpRandomView.h"

#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "online/four/CoopTeamChoice.h"
#include "online/session/MLManager.h"
#include "user/manager/GameManager.h"

using namespace MLEventCodes;
using Protocol::Table;

REFLECT(CoopMatchUpRandomView)
{
    Base<TeamMatchUpView>();
    FIELD(m_TeamChoice);
}

void CoopMatchUpRandomView::OnInitialize()
{
    m_TeamChoice.Get()->onChosen.Add(this, &CoopMatchUpRandomView::OnChosen);
}

void CoopMatchUpRandomView::OnShow()
{
    // A choice left from an earlier showing would be returned by GetSides at once and would make
    // TakeChoice ignore the new one, so it goes before the base class starts.
    m_Sides.reset();
    m_TeamChoice.Get()->Close();
    TeamMatchUpView::OnShow();
}

void CoopMatchUpRandomView::BeginAgreement()
{
    const MatchSeats&   seats   = MLManager::Instance().GetSeats();
    const SeatedPlayer* partner = seats.GetPartner(seats.GetOwnUser());
    if (GetIsMaster() && partner)
        m_TeamChoice.Get()->Open(seats.GetPlayers().front().name, partner->name);
    else
        SetStatus("YOUR PARTNER CHOOSES THE TEAMS");
}

void CoopMatchUpRandomView::OnChosen()
{
    const CoopTeamChoice& choice = *m_TeamChoice.Get();
    OnlineTerms           terms  = DrawTerms(Overs, nullptr);
    terms.difficulty             = static_cast<int>(choice.GetDifficulty());
    m_Sides                      = Sides{ { .teamId = choice.GetUserTeam() }, { .teamId = choice.GetOpponentTeam() } };
    MLManager::Instance().GetEvents().RaiseEvent(
        kClientReadyState, { { Params[0], m_Sides->own.teamId }, { Params[1], m_Sides->opponent.teamId } });
    SetTerms(terms);
}

void CoopMatchUpRandomView::TakeChoice(const SeatedPlayer& sender, const Table& data)
{
    // A missing id arrives as -1 and is turned down before the lookup. Two equal ids are refused
    // as well, and once m_Sides is set, later choices change nothing.
    const auto isTeam = [](int id) { return id >= 0 && GameManager::Instance()->GetTeamInfo(id); };
    const int  own = data.Get<std::int32_t>(Params[0], -1), opponent = data.Get<std::int32_t>(Params[1], -1);
    if (!m_Sides && sender.seat == UserTeamType::TeamAHomePlayer && isTeam(own) && isTeam(opponent) && own != opponent)
        m_Sides = Sides{ { .teamId = own }, { .teamId = opponent } };
}
