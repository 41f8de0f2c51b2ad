/*
 * Sends this player's choices as room events and applies those of the others to the same screens.
 * While a player is still choosing, OnChanged sends previews; SendChoice sends the final choice
 * and puts the player into m_Done. OnEvent checks the sender and m_Step before it hands the data
 * to one of the Take methods. In the arrays with two entries, true is the own side and false the
 * other. A choice that can't be used here ends the setup through Leave.
 */
#include "online/setup/OnlineSetup.h"

#include "core/defines/MatchDefines.h"
#include "core/events/Toasts.h"
#include "data/saves/CachedData.h"
#include "data/tables/PlaceTables.h"
#include "online/match/turns/TimerNews.h"
#include "online/session/MLManager.h"
#include "setup/options/MatchOptions.h"
#include "setup/options/UIMatchSettings.h"
#include "setup/squads/SquadScreen.h"
#include "setup/teams/MenuController.h"

#include <fmt/format.h>

// What the players choose on each screen, and how the others follow it.

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
// A key of kMatchSettings: whether these terms are final.
constexpr std::int32_t IsFinalKey = 5;

// Tags of kTeamSelection: the player has changed the type of a team, or the team. Side B uses the next ones.
constexpr std::int32_t TypeTag = 1, TeamTag = 3, TagsPerSide = 4;

std::string GetElevenKey(int team)
{
    return fmt::format("ML_XI_IDS_{}", team);
}
}

std::vector<int> OnlineSetup::GetLastEleven(int team) const
{
    // The ids are saved with commas between them: "12,7,30" gives 12, 7 and 30. An empty text
    // gives no ids, which is also the result for players with card teams only, whose elevens
    // SendChoice doesn't save.
    std::vector<int>  ids;
    std::stringstream text(GetHasOnlyCardTeams() ? "" : CachedData::Get<std::string>(GetElevenKey(team)));
    for (std::string id; std::getline(text, id, ',');)
        ids.push_back(std::atoi(id.c_str()));
    return ids;
}

void OnlineSetup::OnChanged()
{
    // Nothing is sent before the players have met, or after this player's own choice is final.
    if (!m_HasMet || GetIsOwnDone())
        return;
    // These terms lack IsFinalKey, so the others show them but keep waiting.
    if (m_Step == MLState::kMatchSettings)
        return MLManager::Instance().GetEvents().RaiseEvent(kMatchSettings, ToTable(ReadGround()));
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    // A preview of the eleven is only of use to a partner. OnEvent ignores it on the devices of
    // the other side, which take only the final eleven.
    if (m_Step == MLState::kSquadSelection && seats.GetPartner(seats.GetOwnUser()))
    {
        const std::vector<int> eleven = GetPlayingOrder(MenuController::Instance()->GetDraft().user);
        return MLManager::Instance().GetEvents().RaiseEvent(kSquadSelection,
                                                            { { Params[0], Protocol::IntList(eleven.begin(), eleven.end()) } });
    }
    // The call doesn't say which team has changed, so both are tried, and SendTeam drops the one
    // that is as before.
    for (const bool isUser : { true, false })
        if (m_Step == MLState::kSelectTeam && GetChoosesTeam(isUser))
            SendTeam(isUser);
}

void OnlineSetup::SendTeam(bool isUser)
{
    const UITeamSelection::Choice choice = m_Teams.Get()->GetChoice(isUser);
    if (choice == m_Sent[isUser])
        return;
    // TeamTag needs an earlier choice of the same type. The first choice, or one with a new type,
    // goes out with TypeTag.
    const std::int32_t tag    = m_Sent[isUser] && choice.type == m_Sent[isUser]->type ? TeamTag : TypeTag;
    // The message names side A or B, because "own" means something else on the opponent's device.
    // If a player of side B picks another team of the same type, the tag is 4 + 3 = 7, and
    // TakeTeam reads 4 or more as side B.
    const bool         isForA = isUser == (MLManager::Instance().GetSeats().GetOwnSide() == UserTeam::TeamA);
    MLManager::Instance().GetEvents().RaiseEvent(kTeamSelection, { { Params[0], (isForA ? 0 : TagsPerSide) + tag },
                                                                   { Params[1], static_cast<std::int32_t>(choice.index) },
                                                                   { Params[2], static_cast<std::int32_t>(choice.type) } });
    m_Sent[isUser] = choice;
}

void OnlineSetup::SendChoice()
{
    EventChannel& events = MLManager::Instance().GetEvents();
    if (m_Step == MLState::kSelectTeam)
    {
        // The first entry is the sender's own side, not side A. The second is added only if this
        // player also chooses the other team. TakeTeams reads them in this order.
        Table teams{ { Params[0], static_cast<std::int32_t>(m_Teams.Get()->GetChoice(true).index) } };
        if (GetChoosesTeam(false))
            teams.Set(Params[1], static_cast<std::int32_t>(m_Teams.Get()->GetChoice(false).index));
        events.RaiseEvent(kClientReadyState, std::move(teams));
    }
    else if (m_Step == MLState::kMatchSettings)
    {
        // The terms are stored here too, so that this device keeps exactly what the others
        // receive.
        s_Match->terms = ReadGround();
        Table terms    = ToTable(s_Match->terms);
        // Only the presence of this key counts, not its value.
        terms.Set(IsFinalKey, 0);
        events.RaiseEvent(kMatchSettings, std::move(terms));
    }
    else
    {
        const Lineup& lineup = MenuController::Instance()->GetDraft().user;
        m_Elevens[true]      = GetPlayingOrder(lineup);
        // The playing order is sent, but the ids from GetElevenIds are saved. GetLastEleven reads
        // them back under the same key, which depends on the team.
        if (!GetHasOnlyCardTeams())
            CachedData::Set(GetElevenKey(lineup.team), fmt::format("{}", fmt::join(lineup.GetElevenIds(), ",")));
        events.RaiseEvent(kClientReadyState,
                          { { Params[0], Protocol::IntList(m_Elevens[true].begin(), m_Elevens[true].end()) } });
    }
    m_Done.insert(MLManager::Instance().GetSeats().GetOwnUser());
}

SharedTeam OnlineSetup::MakeTeam(bool isUser) const
{
    const MatchDraft&      draft = MenuController::Instance()->GetDraft();
    const int              id    = (isUser ? draft.user : draft.opponent).team;
    const std::vector<int> cards = GetCardTeams(isUser);
    // The position among the card teams is also the index in s_Teams, so both lists must have the
    // same order. If the id is second in the list, s_Teams[isUser][1] is taken. Any other id makes
    // a team with nothing but that id.
    const auto             found = std::ranges::find(cards, id);
    SharedTeam             team =
        found == cards.end() ? SharedTeam{ .teamId = id } : s_Teams[isUser][static_cast<std::size_t>(found - cards.begin())];
    // m_Elevens must be filled before this call, as TakeEleven does before it tests the team.
    team.places = m_Elevens[isUser];
    return team;
}

OnlineTerms OnlineSetup::ReadGround() const
{
    const UIMatchSettings& screen  = *m_Settings.Get();
    MatchChoices           choices = screen.GetChoices();
    // Starts from the agreed terms, so that whatever this player may not choose stays as it was.
    OnlineTerms            terms   = s_Match->terms;
    if (GetChoosesLength())
    {
        terms.overs      = choices.overs;
        terms.difficulty = static_cast<int>(choices.difficulty);
    }
    // Without the right to choose the length, the screen's own value could differ from the agreed
    // one, and the settings would be made for the wrong length.
    choices.overs                = terms.overs;  // short matches have no rain
    const MatchSettings settings = MakeMatchSettings(choices, screen.GetGroundPicker().GetGround());
    terms.stadium                = settings.stadium;
    terms.stadiumMode            = settings.stadiumMode;
    terms.pitch                  = static_cast<int>(settings.pitchType);
    terms.rain                   = settings.weatherCondition;
    return terms;
}

void OnlineSetup::OnEvent(const RoomEvent& event)
{
    const MLManager&    session = MLManager::Instance();
    const Table*        data    = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender  = session.FindSender(event);
    const auto          remote  = sender ? session.GetRemotePlayers().find(sender->user) : session.GetRemotePlayers().end();
    // Spectators and strangers have no seat, so their events end here, as do events without a
    // table.
    if (!data || remote == session.GetRemotePlayers().end() || m_HasLeft)
        return;
    // The timer comes before the checks below, so it is followed even for a player who has already
    // decided or is on another screen.
    if (event.code == kTimerDataSync)
        return FollowTimer(m_Times[sender->user], *data);
    // Ignores choices that a player has made on another screen: this device may have been away.
    if (m_IsTurningBack || !GetIsHere(remote->second) || !GetDecides(*sender) || m_Done.contains(sender->user))
        return;
    if (event.code == kTeamSelection && m_Step == MLState::kSelectTeam)
        TakeTeam(*sender, *data);
    else if (event.code == kMatchSettings && m_Step == MLState::kMatchSettings)
        TakeGround(*sender, *data);
    else if (event.code == kSquadSelection && m_Step == MLState::kSquadSelection &&
             session.GetSeats().GetIsOnOwnSide(sender->user))
        TakeEleven(*sender, *data);
    else if (event.code == kClientReadyState && m_Step != MLState::kMatchSettings)
    {
        // Either call may leave the setup. The test after it keeps a refused choice from counting
        // as done.
        m_Step == MLState::kSelectTeam ? TakeTeams(*sender, *data) : TakeEleven(*sender, *data);
        if (m_HasLeft)
            return;
        m_Done.insert(sender->user);
        if (!GetIsOwnDone() && m_ConfirmIn < 0)
            Toasts::Raise(m_Step == MLState::kSquadSelection ? "OPPONENT IS WAITING FOR YOUR INPUT..."
                                                             : "OPPONENT IS WAITING FOR YOUR INPUT");
    }
}

void OnlineSetup::TakeTeam(const SeatedPlayer& sender, const Table& data)
{
    const MatchSeats&             seats  = MLManager::Instance().GetSeats();
    // The tags 1 and 3 belong to side A, 5 and 7 to side B.
    const UserTeam                side   = data.Get<std::int32_t>(Params[0]) < TagsPerSide ? UserTeam::TeamA : UserTeam::TeamB;
    const SeatedPlayer*           home   = seats.GetHomePlayer(side);
    const bool                    isUser = side == seats.GetOwnSide();
    const UITeamSelection::Choice choice{ static_cast<Defines::TeamType>(data.Get<std::int32_t>(Params[2], -1)),
                                          data.Get<std::int32_t>(Params[1], -1) };
    // A side with a home player takes choices from him alone; a side without one is the
    // computer's. This compares addresses, not ids, so the sender must be the entry in the
    // session's own seats, and a copy would be refused. A choice that ShowChoice refuses leaves
    // m_Choices as it was.
    if ((!home || home == &sender) && m_Teams.Get()->ShowChoice(isUser, choice))
        m_Choices[isUser] = choice;
}

// The sender chooses for his own side, and also for the computer's, if it is the other one.
void OnlineSetup::TakeTeams(const SeatedPlayer& sender, const Table& data)
{
    const bool isOwnSide = MLManager::Instance().GetSeats().GetIsOnOwnSide(sender.user);
    const auto take      = [&](bool isUser, const char* key) {
        // Only the index is sent with the final choice. The type is the one already in m_Choices,
        // so the preview with the type must have arrived before.
        m_Choices[isUser].index = data.Get<std::int32_t>(key, -1);
        return m_Teams.Get()->ShowChoice(isUser, m_Choices[isUser]);
    };
    // From an opponent in one against one, the first entry goes to m_Choices[false]. From a
    // partner against the computer, it goes to m_Choices[true], and the second entry to the
    // computer's side.
    if (!take(isOwnSide, Params[0]) || (s_Match->type == Defines::MatchType::COOP && !take(!isOwnSide, Params[1])))
        Leave("YOUR OPPONENT'S TEAM CAN'T PLAY HERE");
}

void OnlineSetup::TakeGround(const SeatedPlayer& sender, const Table& data)
{
    const bool                       isCoop = s_Match->type == Defines::MatchType::COOP;
    const std::optional<OnlineTerms> terms  = ReadTerms(data);
    // Only partners against the computer may change the length and difficulty here; otherwise both
    // must equal the agreed terms. The ground is shown last, so terms that fail the earlier tests
    // never reach the picker.
    if (!terms || (!isCoop && (terms->overs != s_Match->terms.overs || terms->difficulty != s_Match->terms.difficulty)) ||
        !m_Settings.Get()->GetGroundPicker().Show(static_cast<StadiumTags>(terms->stadium),
                                                  static_cast<StadiumMode>(terms->stadiumMode), terms->rain))
        return Leave("THIS MATCH CAN'T BE PLAYED HERE");
    s_Match->terms = *terms;
    if (isCoop)
        m_Settings.Get()->ShowLength(terms->overs, static_cast<GameDifficulty>(terms->difficulty));
    // Once the sender is in m_Done, OnEvent ignores his further choices. Until then each new
    // preview replaces the terms.
    if (data.Find<std::int32_t>(IsFinalKey))
        m_Done.insert(sender.user);
}

// Partners see the eleven of their side while it changes.
void OnlineSetup::TakeEleven(const SeatedPlayer& sender, const Table& data)
{
    const bool isOwnSide = MLManager::Instance().GetSeats().GetIsOnOwnSide(sender.user);
    const auto eleven    = data.Get<Protocol::IntList>(Params[0]);
    // Stored before the test, because MakeTeam takes the places from m_Elevens. An empty eleven is
    // refused, and a partner's preview is tested just like a final eleven.
    m_Elevens[isOwnSide].assign(eleven.begin(), eleven.end());
    if (eleven.empty() || !GetCanPlay(MakeTeam(isOwnSide)))
        return Leave("YOUR OPPONENT'S TEAM CAN'T PLAY HERE");
    // The eleven of the other side is kept for its team, but the squad screen doesn't show it.
    if (!isOwnSide)
        return;
    // SendChoice and OnChanged read this draft, so this player goes on from his partner's latest
    // eleven.
    MenuController::Instance()->GetDraft().user.eleven = m_Elevens[true];
    m_Squad.Get()->Refresh();
}
