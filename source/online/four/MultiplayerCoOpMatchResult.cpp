/*
 * Shows how a cooperative match ended, with one card for each partner. UpdateView lets the base
 * class fill the common parts, then sets the result text, the thumb and the cards from the seats
 * of the session. A report goes to the base class only when the partner is still seated and has
 * communicated.
 */
#include "online/four/MultiplayerCoOpMatchResult.h"

#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "online/match/turns/MPTimerPanel.h"
#include "online/session/MLManager.h"
#include "online/talk/MatchTalk.h"
#include "ui/widgets/ToggleStyles.h"

REFLECT(MultiplayerCoOpMatchResult)
{
    Base<MultiplayerMatchResult>();
    FIELD(m_UserThumbIcon);
    FIELD(m_Partners);
}

namespace
{
std::string_view GetTeamResult(const OnlineOutcome& outcome)
{
    // A leaver outweighs the result: a match that counts as won still reads "FORFEITED" if someone
    // left.
    if (outcome.leaver != OnlineOutcome::Leaver::None)
        return "FORFEITED";
    switch (outcome.result)
    {
    case MatchResult::Won: return "WINNING TEAM";
    case MatchResult::Lose: return "LOSING TEAM";
    case MatchResult::Draw: return "MATCH DRAW";
    default: return "NO RESULT";
    }
}
}

void MultiplayerCoOpMatchResult::UpdateView(const OnlineSummary& summary)
{
    MultiplayerMatchResult::UpdateView(summary);
    SetResult(GetTeamResult(summary.outcome));

    const MatchResult result = summary.outcome.result;
    // A draw or a match without a result has no thumb at all.
    m_UserThumbIcon.Get()->GetGameObject().SetActive(result == MatchResult::Won || result == MatchResult::Lose);
    // The thumb is on only for a win that nobody left. A forfeited win shows it switched off, like
    // a defeat.
    m_UserThumbIcon.Get()->OnToggleChanged(result == MatchResult::Won && summary.outcome.leaver == OnlineOutcome::Leaver::None);

    const GamePlayController*        play    = GamePlayController::Instance();
    const std::vector<SeatedPlayer>& players = MLManager::Instance().GetSeats().GetPlayers();
    // The smaller count is the limit, so a missing partner or a missing card does no harm. With
    // one player seated, only the first card is filled.
    for (std::size_t i = 0; i < std::min(m_Partners.size(), players.size()); ++i)
    {
        // The gameplay controller may be gone already, and the card then gets null for the match
        // info.
        m_Partners[i].Get()->ShowPlayer(players[i], play ? play->GetMatchInfo() : nullptr);
        m_Partners[i].Get()->ShowWaiting(true);
    }
}

// Only a partner who has written or spoken can be reported. The player is told whether it has worked, as after other matches.
void MultiplayerCoOpMatchResult::OnClickReport()
{
    // There is no partner to report once he has lost his seat, and the player then gets the same
    // message as for a silent partner.
    const SeatedPlayer* partner = FindReported();
    if (partner && MatchTalk::Instance().GetHasCommunicated(partner->user))
        MultiplayerMatchResult::OnClickReport();
    else
        Toasts::Raise("YOU CAN NOT REPORT");
}

const SeatedPlayer* MultiplayerCoOpMatchResult::FindReported() const
{
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    // The partner is looked up from the seats on each call, so the result is null if nobody is
    // seated beside the player.
    return seats.GetPartner(seats.GetOwnUser());
}
