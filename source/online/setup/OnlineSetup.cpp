/*
 * Leads an agreed online match through team, ground and squad selection into play. Begin keeps the
 * match in static fields that outlive the scene change; the component added in the set-up scene
 * reads them until OnDestroy clears the match. Each screen reports itself through Join and Enter.
 * OnFrame then waits until the others have reached that step and round, opens the input through
 * Meet, runs the countdowns, sends the choice and moves on once the deciding players are done. A
 * restarted game raises the round number, which takes the players back to the first screen.
 * Forfeits, lost connections and cancellations end in Leave.
 */
#include "online/setup/OnlineSetup.h"

#include "core/defines/MLEventData.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/SceneDefines.h"
#include "core/events/Toasts.h"
#include "core/util/Terms.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Language.h"
#include "engine/ui/OpacityGroup.h"
#include "online/match/turns/MPTimerPanel.h"
#include "online/match/turns/TimerNews.h"
#include "online/ranked/RankedTeams.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/options/UIMatchSettings.h"
#include "setup/squads/SquadScreen.h"
#include "setup/teams/MenuController.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/manager/GameManager.h"

using namespace MLEventCodes;
using Orvel::UI::MPTimerPanel;
using Protocol::Table;

REFLECT(OnlineSetup)
{}

namespace
{
constexpr Countdown::Limit TimeForMuch{ 5, 25 }, TimeForLittle{ 5, 10 };

constexpr int   MostRounds       = 5;  // or a player who restarts his game again and again would keep the others here
constexpr float SecondsToConfirm = 2;  // after the player has chosen a team
constexpr float SecondsToMoveOn  = 0.5f;

// Sent with the player's current screen: how often the set-up has started again.
constexpr const char* RoundKey = Params[2];

// The call runs while the program's static objects are initialised, so the set-up scene can get
// this component without naming the class. The factory returns null unless Begin has stored a
// match.
const bool IsSetupRegistered = RegisterSharedSetup([](MenuController& setup) -> SharedSetup* {
    return OnlineSetup::GetIsDue() ? &setup.GetGameObject().Add<OnlineSetup>() : nullptr;
});

// An empty message ends the wait.
void TellToWait(std::string_view message)
{
    CommonUIHandler::Instance().SetMLInfoActive(!message.empty(), std::string(message), true);
}

const MatchSeats& GetSeats()
{
    return MLManager::Instance().GetSeats();
}

const std::string& GetOwnUser()
{
    return GetSeats().GetOwnUser();
}

// Null if the own user has no seat. GetIsHomePlayer and GetIsOwnDone both accept that.
const SeatedPlayer* GetOwnPlayer()
{
    return GetSeats().Find(GetOwnUser());
}

// Compares addresses, not users, so a copy of a seat entry would not match. Null counts as not
// being the home player.
bool GetIsHomePlayer(const SeatedPlayer* player)
{
    return player && GetSeats().GetHomePlayer(GetSide(player->seat)) == player;
}

bool GetHasPartner()
{
    return GetSeats().GetPartner(GetOwnUser()) != nullptr;
}

// Without a partner there is just the opponent to wait for. With one, the plural is used only on
// the squad screen and with more than two players: four players choosing elevens give "PLAYERS",
// two partners against the computer give "PLAYER".
const char* GetWaitingWords(MLState step)
{
    if (!GetHasPartner())
        return "PLEASE WAIT FOR OPPONENT'S INPUT...";
    const bool isForSeveral = step == MLState::kSquadSelection && GetSeats().GetPlayers().size() > 2;
    return isForSeveral ? "WAITING FOR OTHER PLAYERS..." : "WAITING FOR OTHER PLAYER";
}

Table WriteTeams(const OnlineSetup::Teams& teams)
{
    Table data;
    // The key is the number of entries before the insertion, so two teams are stored under 0 and
    // 1, in the order of the seats.
    for (const SharedTeam& team : teams)
        data.Set(static_cast<std::int32_t>(data.GetEntries().size()), ToTable(team));
    return data;
}

// One entry that is no table or holds no readable team rejects the whole list, since a gap would
// shift the later teams to the wrong seats. An empty table is valid and gives an empty list.
std::optional<OnlineSetup::Teams> ReadTeams(const Table& data)
{
    OnlineSetup::Teams teams;
    for (const Protocol::Entry& entry : data.GetEntries())
    {
        const Table*                    saved = std::get_if<Table>(&entry.value);
        const std::optional<SharedTeam> team  = saved ? ReadTeam(*saved) : std::nullopt;
        if (!team)
            return std::nullopt;
        teams.push_back(*team);
    }
    return teams;
}
}

void OnlineSetup::Begin(const AgreedMatch& match, const Teams& own, const Teams& opponents)
{
    GameManager& game = *GameManager::Instance();
    game.SetMatchKind(
        { .gameMode = Defines::GameMode::QUICK_MATCH, .matchType = Defines::MatchType::MULTIPLAYER | match.type });
    game.Initialize(false, {}, true);
    SetOnlineTeams(own, opponents, match.isMaster);
    s_Match = match;
    // The opponents come first because BySide uses index 0 for the other side. GetCardTeams relies
    // on this when it uses isUser as the index.
    s_Teams = { opponents, own };
    game.LoadLevelAsync(Defines::SceneID::UI_TEAMSELECTION);

    MLManager& session = MLManager::Instance();
    // A returning game skips the save below, as it was started from a saved record.
    if (session.GetIsReturning())
        return session.GoOnAfterRestart();
    // With isInSetUp set, EnterSavedMatch tries Resume first after a restart. Both models hold a
    // table of teams here, not a single team.
    SaveSession({ .roomID            = session.GetCurrentRoomName(),
                  .matchType         = match.type,
                  .createdAt         = Clock::Get().GetUtcTicks(),
                  .userDataModel     = MLUserData::Write(WriteTeams(own)),
                  .opponentDataModel = MLUserData::Write(WriteTeams(opponents)),
                  .matchSettings     = MLUserData::Write(ToTable(match.terms)),
                  .isMaster          = match.isMaster,
                  .isInSetUp         = true,
                  .opensRoom         = match.opensRoom });
}

bool OnlineSetup::Resume(const MLUserData& saved)
{
    // All three parts are read before anything is changed, so damaged data leaves the game as it
    // was and the caller can try something else.
    const std::optional<Teams>       own       = ReadTeams(MLUserData::Read(saved.userDataModel));
    const std::optional<Teams>       opponents = ReadTeams(MLUserData::Read(saved.opponentDataModel));
    const std::optional<OnlineTerms> terms     = ReadTerms(MLUserData::Read(saved.matchSettings));
    if (!own || !opponents || !terms)
        return false;
    Begin({ .type         = saved.matchType,
            .terms        = *terms,
            .isMaster     = saved.isMaster,
            .isWithFriend = saved.matchType == Defines::MatchType::FRIENDLY,
            .opensRoom    = saved.opensRoom },
          *own, *opponents);
    return true;
}

void OnlineSetup::OnCreate()
{
    MLManager& session = MLManager::Instance();
    session.GetEvents().onEvent.Add(this, &OnlineSetup::OnEvent);
    session.onMLEvent.Add(this, &OnlineSetup::OnMLEvent);
    session.onForfeit.Add(this, &OnlineSetup::OnForfeit);
    session.onMLEnterState.Add(this, &OnlineSetup::OnMLEnterState);
    GetGameObject().Add<OpacityGroup>();
    // A returning game can't know how often the set-up has started again. It begins at -1, which
    // the others take as a request for a new round.
    if (session.GetIsReturning())
        m_Round = -1;
    else
        for (const auto& [user, remote] : session.GetRemotePlayers())
            m_Round = std::max(m_Round, remote.stateData.Get<std::int32_t>(RoundKey));

    MPTimerPanel& panel = *ResuableUIContainer::Get<MPTimerPanel>();
    for (const SeatedPlayer& player : ListCardOwners())
    {
        // The home player of a side has its first card team, his partner the second. MoveOn uses
        // the same rule to find the player's own cards.
        const int team = GetOnlineTeamId(GetSeats().GetIsOnOwnSide(player.user), GetIsHomePlayer(&player) ? 0 : 1);
        panel.GetCard(m_Cards.size()).ShowPlayer(player.name, team, -1, GetTeamColor(team).value_or(Color()));
        m_Cards.push_back(player.user);
    }
}

void OnlineSetup::OnDestroy()
{
    // From here on GetIsDue is false, so a later set-up without an online match gets no such
    // component.
    s_Match.reset();
    TellToWait("");
    ResuableUIContainer::Hide<MPTimerPanel>();
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().RemoveListener(this);
}

// Opponents have already agreed on length and difficulty. With partners, one of them chooses these now.
SetUpFeatures OnlineSetup::GetFeatures() const
{
    return { .hasFiftyOvers       = false,
             .hasCustomDifficulty = false,
             .hasKitBag           = false,
             .hasMatchButtons     = false,
             .hasStakes           = false,
             .hasEntryVideo       = false,
             .grounds             = { .areOpen = true } };
}

std::string OnlineSetup::GetPlayerName(bool isUser) const
{
    // Against the computer nobody sits on the other side, so its names are empty and the
    // translated "AI TEAM" is shown.
    const std::string names = GetSeats().GetNames(isUser ? GetSeats().GetOwnSide() : GetSeats().GetOtherSide());
    if (names.empty())
        return Language::Get().TranslateWords("AI TEAM");
    return s_Match->type == Defines::MatchType::COOP ? WithNames("{}'S TEAM", { names }) : names;
}

// With a friend, the tour determines the ground, because it sets the stake. So does each room for two against two.
std::optional<StadiumTags> OnlineSetup::GetFixedGround() const
{
    return s_Match->isWithFriend || GetHasOnlyCardTeams() ? std::optional(static_cast<StadiumTags>(s_Match->terms.stadium))
                                                          : std::nullopt;
}

std::vector<int> OnlineSetup::GetCardTeams(bool isUser) const
{
    std::vector<int> ids;
    for (std::size_t i = 0; i < s_Teams[isUser].size(); ++i)
        ids.push_back(GetOnlineTeamId(isUser, i));
    return ids;
}

bool OnlineSetup::GetHasOnlyCardTeams() const
{
    return s_Match->type == Defines::MatchType::_2PVS2P;
}

// A partner gets false for both sides. A home player with an opponent gets true for his own side
// only, and one without an opponent gets true for both.
bool OnlineSetup::GetChoosesTeam(bool isUser) const
{
    return GetIsHomePlayer(GetOwnPlayer()) && (isUser || !GetSeats().GetHomePlayer(GetSeats().GetOtherSide()));
}

bool OnlineSetup::GetChoosesLength() const
{
    return s_Match->type == Defines::MatchType::COOP && GetChoosesTeam(true);
}

// An empty name tells the screen that the own player chooses. The list of players must not be
// empty, because its first entry is read unchecked.
std::string OnlineSetup::GetGroundChooser() const
{
    const SeatedPlayer& chooser = GetSeats().GetPlayers().front();
    return &chooser == GetOwnPlayer() ? "" : chooser.name;
}

void OnlineSetup::Join(UITeamSelection& screen)
{
    m_Teams         = &screen;
    // Has to come before Enter, which ignores screens while the flag is set. Arriving at the team
    // screen is what ends the way back.
    m_IsTurningBack = false;
    Enter(MLState::kSelectTeam);
}

void OnlineSetup::Join(UIMatchSettings& screen)
{
    m_Settings = &screen;
    if (s_Match->type == Defines::MatchType::COOP)
        screen.ShowLength(s_Match->terms.overs, static_cast<GameDifficulty>(s_Match->terms.difficulty));
    Enter(MLState::kMatchSettings);
}

void OnlineSetup::Join(SquadScreen& screen)
{
    m_Squad   = &screen;
    // Drops elevens from an earlier round. It precedes Enter because the others may send new ones
    // as soon as this step is reported.
    m_Elevens = {};
    Enter(MLState::kSquadSelection);
}

// Resets what belongs to a single screen, locks the input and reports the step. The input stays
// locked until OnFrame finds all the others here and calls Meet.
void OnlineSetup::Enter(MLState step)
{
    if (m_IsTurningBack)
        return;  // a screen in between
    m_Step        = step;
    m_HasMet      = false;
    m_IsMovingOn  = false;
    m_ConfirmIn   = -1;
    m_MoveOnIn    = -1;
    m_WaitSeconds = 0;
    // Cleared before the step is reported. Otherwise a player who finishes quickly could be
    // removed again, and this game would wait for him in vain.
    m_Done.clear();
    SetIsOpen(false);
    TellToWait("SYNCING, PLEASE WAIT...");
    MLManager::Instance().SetLocalUserState(step, { { RoundKey, m_Round } });
    if (m_Round < 0)
        MLManager::Instance().AskForMatch();  // only now, or the others might go on without waiting for this screen
}

void OnlineSetup::BeginAnew(int round)
{
    m_Round = round;
    // Before the first screen, or on the way back to it, storing the number is enough: the next
    // Join reports it through Enter.
    if (m_Step == MLState::kNone || m_IsTurningBack)
        return;
    // The first screen can simply be entered again. If it is already moving on, the next screen
    // may be opening, so the menu has to turn back as from a later one.
    if (m_Step == MLState::kSelectTeam && !m_IsMovingOn)
        return Enter(m_Step);
    // Until the team screen joins, this keeps OnFrame still and makes Enter ignore any screen that
    // appears on the way.
    m_IsTurningBack = true;
    m_HasMet        = false;
    MenuController::Instance()->SwitchState<UITeamSelection>();
}

void OnlineSetup::SetIsOpen(bool isOpen)
{
    GetComponent<OpacityGroup>()->SetTakesInput(isOpen);
}

bool OnlineSetup::GetDecides(const SeatedPlayer& player) const
{
    return m_Step == MLState::kMatchSettings ? &player == &GetSeats().GetPlayers().front() : GetIsHomePlayer(&player);
}

// A player who is further on counts as here too, so a slower game still meets him. The round must
// match as well: with m_Round at 1, someone on the squad screen in round 0 doesn't count, as he
// has yet to turn back.
bool OnlineSetup::GetIsHere(const RemotePlayer& remote) const
{
    return remote.state >= m_Step && remote.stateData.Get<std::int32_t>(RoundKey) >= m_Round;
}

// A player who doesn't decide on this screen has nothing to finish, so he counts as done from the
// start.
bool OnlineSetup::GetIsOwnDone() const
{
    const SeatedPlayer* own = GetOwnPlayer();
    return !own || !GetDecides(*own) || m_Done.contains(own->user);
}

// Skips those who only watch, as they never have to finish anything here.
bool OnlineSetup::GetAreAllDone() const
{
    return std::ranges::all_of(GetSeats().GetPlayers(), [this](const SeatedPlayer& player) {
        return !GetDecides(player) || m_Done.contains(player.user);
    });
}

Countdown::Limit OnlineSetup::GetTimeLimit() const
{
    const bool isMuch = m_Step == MLState::kSelectTeam || (m_Step == MLState::kMatchSettings && GetChoosesLength());
    return isMuch ? TimeForMuch : TimeForLittle;
}

void OnlineSetup::Meet()
{
    m_HasMet      = true;
    m_WaitSeconds = 0;
    // A watching player keeps the overlay, now with the waiting words. His input stays locked and
    // no countdown starts for him.
    if (GetIsOwnDone())
        return TellToWait(GetWaitingWords(m_Step));
    TellToWait("");
    SetIsOpen(true);
    m_Times[GetOwnUser()].Start(GetTimeLimit());
    // Emptied before OnChanged, so that no team counts as already sent on this screen.
    m_Sent = {};
    OnChanged();
}

void OnlineSetup::OnFrame()
{
    MLManager& session = MLManager::Instance();
    if (m_HasLeft || m_IsMovingOn || m_IsTurningBack || m_Step == MLState::kNone)
        return;
    // The others may have left while this scene was loading.
    if (session.GetIsConcluded())
        return OnForfeit(session.GetHasWonByForfeit());
    const float seconds = session.GetRealSeconds();
    const bool  isAway  = session.GetClient().GetState() != RoomClient::State::InRoom;
    // Only an unbroken absence adds up; a single frame in the room sets it back to 0.
    m_AwaySeconds       = isAway ? m_AwaySeconds + seconds : 0;
    // Also handles a server that accepts the line but never answers.
    if (m_AwaySeconds > session.GetPatience().GetOwnLine())
        return Leave("THE SERVER CAN'T BE REACHED. TRY AGAIN...");
    // While somebody is away nothing below runs, so the countdowns and the waiting time stand
    // still for those who remain.
    if (!session.GetAreAllHere())
        return;
    // The others were already on their way to the ground when this game was killed, so it can't learn what they have chosen.
    if (m_Round < 0 &&
        std::ranges::any_of(
            session.GetRemotePlayers(), [](const auto& remote) { return remote.second.state > MLState::kSquadSelection; }))
        return Leave("THE MATCH WAS CANCELLED");
    // A game at round -1 must first get a round through OnMLEnterState. Without this check any
    // reported round from 0 up would pass GetIsHere, and it would meet players who are about to
    // turn back.
    if (!m_HasMet && m_Round >= 0 &&
        std::ranges::all_of(session.GetRemotePlayers(), [this](const auto& remote) { return GetIsHere(remote.second); }))
        Meet();
    UpdateTimes(seconds);
    // The value falls only while it is 0 or more, so the choice is sent once. With 2 seconds and
    // frames of half a second it goes 1.5, 1, 0.5, 0, -0.5 and is sent in the fifth frame.
    if (m_ConfirmIn >= 0 && (m_ConfirmIn -= seconds) < 0)
        SendChoice();

    // The time a player spends on his own choice isn't waiting. It counts until all have met, and
    // again once he is done and another is not.
    const bool isWaiting = !m_HasMet || (GetIsOwnDone() && !GetAreAllDone());
    m_WaitSeconds        = isWaiting ? m_WaitSeconds + seconds : 0;
    if (m_WaitSeconds > session.GetPatience().GetChoice())
        return OnForfeit(true);
    if (!m_HasMet || !GetAreAllDone())
        return;
    // The short delay starts when the last deciding player is done. MoveOn then sets m_IsMovingOn,
    // which keeps this from running twice.
    if (m_MoveOnIn < 0)
        m_MoveOnIn = SecondsToMoveOn;
    if ((m_MoveOnIn -= seconds) < 0)
        MoveOn();
}

void OnlineSetup::UpdateTimes(float seconds)
{
    const std::string& own = GetOwnUser();
    // Each game steps the countdowns of all users to show them, but acts only on its own. The
    // others' choices come from their own games.
    for (auto& [user, time] : m_Times)
        if (time.Step(seconds) && user == own)
            OnTimeOver();
    const bool isShown = m_Times[own].GetIsShown();
    // The exchange remembers what was told last, so the others get one message when the time
    // appears and one when it disappears, not one in each frame.
    if (isShown != std::exchange(m_IsTold, isShown))
        MLManager::Instance().GetEvents().RaiseEvent(kTimerDataSync, isShown ? TellTimerStart(own, GetTimeLimit().seconds)
                                                                             : TellTimerStop(own));
    ShowTimes();
}

// When the time runs out, an eleven with unfinished changes may lack bowlers or a keeper, so the usual one is used.
void OnlineSetup::OnTimeOver()
{
    if (SquadScreen* squad = m_Squad.Get(); squad && m_Step == MLState::kSquadSelection && m_HasMet)
    {
        MenuController& setup = *MenuController::Instance();
        setup.PickDefault(setup.GetDraft().user);
        squad->Refresh();
    }
    // Goes on as if the player had confirmed. On the squad screen OnFrame sends the choice in this
    // same frame, so the usual eleven has to be in place before.
    OnConfirmed();
}

void OnlineSetup::ShowTimes()
{
    const bool isOpen = GetComponent<OpacityGroup>()->GetTakesInput();
    if (!isOpen && m_Step == MLState::kSquadSelection)
        return ResuableUIContainer::Hide<MPTimerPanel>();  // that screen has no room for it
    MPTimerPanel& panel = *ResuableUIContainer::Show<MPTimerPanel>();
    // The cards are beside the button that ends the choice, or above the message for a waiting player.
    panel.SetAnimationState(isOpen ? 1.0f : 0.0f);
    for (std::size_t i = 0; i < m_Cards.size(); ++i)
        panel.GetCard(i).ShowTime(m_Times[m_Cards[i]], m_Cards.size() > 2);
}

void OnlineSetup::OnConfirmed()
{
    // A second press, or the time running out after a press, must not start the sending again.
    if (!m_HasMet || GetIsOwnDone() || m_ConfirmIn >= 0)
        return;
    // Has to be read before Stop, which ends the running state.
    const bool isInTime = m_Times[GetOwnUser()].GetIsRunning();
    m_Times[GetOwnUser()].Stop();
    SetIsOpen(false);
    CommonUIHandler::Instance().HideEarlierMessage();  // that the opponent waits is no longer true
    // If no other deciding player is missing, the next screen follows soon, so the message speaks
    // of syncing and not of waiting.
    const bool isLast    = std::ranges::none_of(GetSeats().GetPlayers(), [this](const SeatedPlayer& player) {
        return player.user != GetOwnUser() && GetDecides(player) && !m_Done.contains(player.user);
    });
    const bool isSyncing = isLast || (m_Step == MLState::kSelectTeam && GetHasPartner());
    TellToWait(isSyncing                                        ? "SYNCING, PLEASE WAIT..."
               : isInTime && m_Step == MLState::kSquadSelection ? "WAITING FOR OTHER PLAYER'S INPUT..."
                                                                : GetWaitingWords(m_Step));
    // Even 0 leaves the sending to OnFrame, so there is one place that sends.
    m_ConfirmIn = m_Step == MLState::kSelectTeam ? SecondsToConfirm : 0;
}

void OnlineSetup::MoveOn()
{
    m_IsMovingOn = true;
    if (m_Step == MLState::kSelectTeam)
        return m_Teams.Get()->MoveOn();
    if (m_Step == MLState::kMatchSettings)
    {
        MenuController::Instance()->SwitchState<UISquadSelection>();
        return;
    }

    const int ownCards  = GetOnlineTeamId(true, GetIsHomePlayer(GetOwnPlayer()) ? 0 : 1);
    // Set before the match is entered, so that late events or a forfeit can't call Leave and
    // disconnect the players from the match they are starting.
    m_HasLeft           = true;
    AgreedMatch match   = *s_Match;
    match.own           = MakeTeam(true);
    match.opponent      = MakeTeam(false);
    // Contracts are used only if this type of match costs them and the side plays with this
    // player's own cards. If his partner chose the partner's team, the ids differ and none are
    // used.
    match.usesContracts = GetCostsContracts(match.type) && MenuController::Instance()->GetDraft().user.team == ownCards;
    TellToWait("");
    EnterAgreedMatch(match);
}

// A restarted game doesn't know the earlier choices.
void OnlineSetup::OnMLEnterState(const SeatedPlayer&, const Table& data)
{
    const int state = data.Get<std::int32_t>(RAISE_EVENT_GAME_STATE), round = data.Get<std::int32_t>(RoundKey);
    if (m_HasLeft || state < static_cast<int>(MLState::kSelectTeam) || state > static_cast<int>(MLState::kSquadSelection))
        return;
    // A round up to the own one is already known. A negative one comes from a restarted game and
    // always goes on.
    if (round >= 0 && round <= m_Round)
        return;
    if (std::max(round, m_Round) >= MostRounds)
        return Leave("THE MATCH WAS CANCELLED");
    // Each game that hears -1 counts on from its own round, so players at 0 all arrive at 1. A
    // game that is itself at -1 is first lifted to 0 and also gets 1. A reported round that is
    // higher is taken over as it is.
    BeginAnew(round < 0 ? std::max(m_Round, 0) + 1 : round);
}

void OnlineSetup::OnMLEvent(const MLEventData& news)
{
    if (m_HasLeft)
        return;
    if (news.Parameters.contains(MLManagerEvents::kConnectionMaxAttemptsFailure))
        return Leave("THE SERVER CAN'T BE REACHED. TRY AGAIN...");
    CommonUIHandler::Instance().OnMLEvent(news);
}

// With a partner, the player who left may be on either side, so the message doesn't say who won.
void OnlineSetup::OnForfeit(bool isWon)
{
    Leave(GetHasPartner() ? "A PLAYER HAS LEFT" : isWon ? "YOUR OPPONENT HAS LEFT" : "THE MATCH WAS CANCELLED");
}

// The match isn't paid for yet.
void OnlineSetup::Leave(std::string_view message)
{
    // Several causes can come together, such as a forfeit and a failed connection. The first one
    // decides the message, and the rest is done once.
    if (std::exchange(m_HasLeft, true))
        return;
    CommonUIHandler::Instance().HideMLOverlay();
    TellToWait("");
    CommonUIHandler::Instance().HideEarlierMessage();  // such as that the opponent waits
    Toasts::Raise(message);
    MLManager::Instance().Disconnect();
    GameManager::Instance()->SetMatchType(Defines::MatchType::NORMAL);  // otherwise the menu assumes a played match
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::UI_MULTIPLAYER_HOME);
}
