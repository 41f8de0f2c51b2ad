#include "online/match/AgreedMatch.h"

#include "core/defines/SceneDefines.h"
#include "match/gameplay/MatchSetup.h"
#include "online/buffs/MatchBuffs.h"
#include "online/ranked/RankedEleven.h"
#include "online/session/MLManager.h"
#include "online/tours/EntryFees.h"
#include "online/tours/ToursData.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

namespace
{
void ReportMatchStart(const OnlineTerms& terms)
{
    const GameManager&               game  = *GameManager::Instance();
    const std::vector<PlayerDetails> squad = GetSquad(game, game.userTeam, true);
    std::vector<std::string>         battingOrder;
    for (const int place : game.userSelectedSquadIndices)
        battingOrder.push_back(squad[static_cast<std::size_t>(place)].Name);
    std::vector<std::string> buffs;
    for (const MultiplayerBuffItemID buff : MatchBuffs::Instance().GetEquipped())
        buffs.push_back(ToText(buff));

    const MatchSeats&   seats    = MLManager::Instance().GetSeats();
    const SeatedPlayer* opponent = seats.GetHomePlayer(seats.GetOtherSide());
    AnalyticsEvent::Instance().MultiplayerMatchStart(std::to_string(terms.stadiumMode), seats.GetOwnUser(),
                                                     opponent ? opponent->user : "", buffs);
    AnalyticsEvent::Instance().MultiplayerMatchBattingOrder(battingOrder);
}
}

void EnterAgreedMatch(const AgreedMatch& match)
{
    const ToursData& tours = ToursData::Instance();
    if (match.own.teamId < 0)
        UpdateContractsAtMatchStart(GetRankedTeamType(match.type));
    PrepareOnlineMatch(match.type, match.own, match.opponent, match.terms, match.isMaster);
    GameManager& game                  = *GameManager::Instance();
    game.currentmatchNumber            = ++game.GetUserProfile().noOfMatchesPlayed;
    MatchCharger::Instance().isCreator = match.opensRoom;
    PayForOnlineMatch(match.isWithFriend ? tours.GetTourIndexBySTadiumID(match.terms.stadium) : tours.GetActiveTour(),
                      match.isWithFriend);
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    ReportMatchStart(match.terms);
}
