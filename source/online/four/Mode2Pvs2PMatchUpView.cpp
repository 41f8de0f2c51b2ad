/*
 * Brings two sides of two players to an agreement on whose eleven each side fields. The master
 * sets the terms, and once a team is known for each seated player, the first player of each side
 * is asked while the partner waits. The answer is a seat, stored in m_Chosen under its side and
 * sent to the others, who store it in TakeChoice. GetSides yields nothing until both sides have
 * answered.
 */
#include "online/four/Mode2Pvs2PMatchUpView.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "online/four/TeamRooms.h"
#include "online/session/MLManager.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"

using namespace MLEventCodes;

REFLECT(Mode2Pvs2PMatchUpView)
{
    Base<TeamMatchUpView>();
    FIELD(m_TeamChoice);
    FIELD(m_TeamRow);
    METHOD(OnNext);
}

namespace
{
constexpr float SecondsForTeam = 15;
}

void Mode2Pvs2PMatchUpView::OnShow()
{
    // Answers from an earlier showing would let GetSides succeed before anyone has been asked, so
    // they are cleared before the base class starts.
    m_Chosen.clear();
    m_IsAsked = false;
    SetShown(m_TeamChoice, false);
    TeamMatchUpView::OnShow();
}

void Mode2Pvs2PMatchUpView::BeginAgreement()
{
    SetStatus("SYNCING, PLEASE WAIT...");
    // The rank of the search terms holds the room, and the room decides the stadium. Only the
    // master sets terms.
    if (GetIsMaster())
        SetTerms({ .overs = Overs, .stadium = GetTeamRoom(static_cast<UserRoomType2Pvs2P>(GetTerms().rank)).stadium });
}

bool Mode2Pvs2PMatchUpView::GetHasAllTeams() const
{
    const std::vector<SeatedPlayer>& players = MLManager::Instance().GetSeats().GetPlayers();
    // all_of is true for an empty list, so without the first test the question would come up
    // before anyone is seated.
    return !players.empty() && std::ranges::all_of(players, [this](const SeatedPlayer& player) { return FindTeam(&player); });
}

void Mode2Pvs2PMatchUpView::OnUpdate()
{
    if (!m_IsAsked && GetHasAllTeams())
        AskForTeam();
    // Zero means that no countdown runs. When it drops to zero or below, the option chosen at that
    // moment is taken as if the button had been pressed.
    if (m_SecondsToChoose > 0 && (m_SecondsToChoose -= MLManager::Instance().GetRealSeconds()) <= 0)
        OnNext();
    TeamMatchUpView::OnUpdate();
}

void Mode2Pvs2PMatchUpView::AskForTeam()
{
    const MatchSeats&   seats   = MLManager::Instance().GetSeats();
    const SeatedPlayer* first   = seats.GetHomePlayer(seats.GetOwnSide());
    const SeatedPlayer* partner = seats.GetPartner(first->user);
    m_IsAsked                   = true;
    if (first->user != seats.GetOwnUser())
        return SetStatus("YOUR PARTNER CHOOSES THE TEAM");
    SetStatus("");
    SetShown(m_TeamChoice, true);
    m_TeamRow.Get()->SetChosen(0);
    // Option 0 is the asked player's own team and option 1 the partner's. OnNext relies on this
    // order.
    for (const SeatedPlayer* player : { first, partner })
        m_TeamRow.Get()
            ->GetOption(player == first ? 0 : 1)
            .GetGameObject()
            .GetBelow<Text>(true)
            ->SetPlainText(FindTeam(player)->name);
    m_SecondsToChoose = SecondsForTeam;
}

void Mode2Pvs2PMatchUpView::OnNext()
{
    // Option 0 is preselected, so a player who does nothing fields his own eleven. A negative
    // index counts as his own too.
    const bool          isOwn = m_TeamRow.Get()->GetChosen() <= 0;
    const MatchSeats&   seats = MLManager::Instance().GetSeats();
    const SeatedPlayer* own   = seats.Find(seats.GetOwnUser());
    m_SecondsToChoose         = 0;
    SetShown(m_TeamChoice, false);
    // The player may no longer be seated when the time runs out, and then there is no choice to
    // send.
    if (!own)
        return;
    const UserTeamType seat      = isOwn ? own->seat : seats.GetPartner(own->user)->seat;
    m_Chosen[seats.GetOwnSide()] = seat;
    SetStatus("SYNCING, PLEASE WAIT...");
    // The seat is sent rather than a team, as the receivers look up the eleven by seat themselves.
    MLManager::Instance().GetEvents().RaiseEvent(kClientReadyState, { { Params[0], static_cast<std::int32_t>(seat) } });
}

void Mode2Pvs2PMatchUpView::TakeChoice(const SeatedPlayer& sender, const Protocol::Table& data)
{
    const MatchSeats&   seats  = MLManager::Instance().GetSeats();
    const SeatedPlayer* chosen = seats.Find(static_cast<UserTeamType>(data.Get<std::int32_t>(Params[0])));
    // Only the first player of a side may choose, and only a seat on that side. The sender is
    // compared by address, so it must be the entry held by the seats, not a copy. With try_emplace
    // the first answer for a side stands.
    if (chosen && GetSide(chosen->seat) == GetSide(sender.seat) && seats.GetHomePlayer(GetSide(sender.seat)) == &sender)
        m_Chosen.try_emplace(GetSide(sender.seat), chosen->seat);
}

std::optional<TeamMatchUpView::Sides> Mode2Pvs2PMatchUpView::GetSides() const
{
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    if (!GetHasAllTeams() || m_Chosen.size() < 2)
        return std::nullopt;
    // The own side comes first, so the two sides of a match get the same pair in opposite order.
    return Sides{ *FindTeam(seats.Find(m_Chosen.at(seats.GetOwnSide()))),
                  *FindTeam(seats.Find(m_Chosen.at(seats.GetOtherSide()))) };
}
