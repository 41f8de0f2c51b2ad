/*
 * Turns an agreement between players into a running match. EnterAgreedMatch settles the contracts,
 * prepares the match in the shared managers, takes the price and requests the gameplay scene. Last
 * it reports the start to analytics, reading squad and batting order from GameManager and the
 * opponent from the session's seats; only the terms come from the AgreedMatch.
 */
#include "online/match/AgreedMatch.h"

#include "core/defines/GameEntryPrefs.h"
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
    const std::vector<PlayerDetails> squad = GetSquad(game.GetMatchTerms(), game.GetMatchEntry().userTeam, true);
    std::vector<std::string>         battingOrder;
    // The entries are positions in the squad, and their order is the batting order: 3, 0 gives the
    // name at squad[3], then the one at squad[0]. Each must be a valid index.
    for (const int place : game.GetMatchEntry().userSelectedSquad)
        battingOrder.push_back(squad[static_cast<std::size_t>(place)].Name);
    std::vector<std::string> buffs;
    for (const MultiplayerBuffItemID buff : MatchBuffs::Instance().GetEquipped())
        buffs.push_back(ToText(buff));

    const MatchSeats&   seats    = MLManager::Instance().GetSeats();
    // Null if nobody is found for the other side; the event then carries an empty opponent.
    const SeatedPlayer* opponent = seats.GetHomePlayer(seats.GetOtherSide());
    AnalyticsEvent::Instance().MultiplayerMatchStart(std::to_string(terms.stadiumMode), seats.GetOwnUser(),
                                                     opponent ? opponent->user : "", buffs);
    AnalyticsEvent::Instance().MultiplayerMatchBattingOrder(battingOrder);
}

// The rank of the room is the room type for which all players have searched.
UserRoomType2Pvs2P GetRoomType(Defines::MatchType type)
{
    const Protocol::Table& room = MLManager::Instance().GetClient().GetRoom().properties;
    return type == Defines::MatchType::_2PVS2P
               ? static_cast<UserRoomType2Pvs2P>(room.Get<std::int32_t>(MLEventCodes::ROOM_PROP_CREATER_RANK))
               : UserRoomType2Pvs2P::None;
}
}

// Call it once per match, since each call counts a match and pays again.
void EnterAgreedMatch(const AgreedMatch& match)
{
    const ToursData& tours = ToursData::Instance();
    match.usesContracts ? UpdateContractsAtMatchStart(GetRankedTeamType(match.type)) : StartMatchWithoutContracts();
    // This takes the master as agreed, while the room property below is written by the device that
    // is master now. The two can differ after a lost line.
    PrepareOnlineMatch(match.type, match.own, match.opponent, match.terms, match.isMaster);
    GameManager& game = *GameManager::Instance();
    game.CountMatch();
    MatchCharger::Instance().roomType  = GetRoomType(match.type);
    MatchCharger::Instance().opensRoom = match.opensRoom;
    // Partners against the computer have only chosen the length now. Spectators see it in the list of matches.
    if (MLManager& session = MLManager::Instance(); session.GetIsMasterClient())
        session.GetClient().SetRoomProperties({ { MLEventCodes::ROOM_PROP_OVERS, std::to_string(match.terms.overs) } });
    // A match with a friend is priced by the tour of its stadium, other matches by the player's
    // active tour.
    PayForOnlineMatch(match.isWithFriend ? tours.GetTourIndexBySTadiumID(match.terms.stadium) : tours.GetActiveTour(),
                      match.isWithFriend);
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    ReportMatchStart(match.terms);
}
