#include "online/setup/OnlineSetup.h"

#include "core/defines/MLEventData.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/SceneDefines.h"
#include "core/events/Toasts.h"
#include "core/settings/StoredDates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/PlaceTables.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/OpacityGroup.h"
#include "online/match/turns/TimerNews.h"
#include "online/play/MPTimerPanel.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/options/MatchOptions.h"
#include "setup/options/UIMatchSettings.h"
#include "setup/squads/SquadScreen.h"
#include "setup/teams/MenuController.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using namespace MLEventCodes;
using Orvel::UI::MPTimerPanel;
using Protocol::Table;

REFLECT(OnlineSetup)
{}

namespace
{
constexpr Countdown::Limit TimeForTeam{ 5, 25 }, TimeForOthers{ 5, 10 };

constexpr float SecondsToConfirm = 2;  // a team, after the player's last word
constexpr float SecondsToMoveOn  = 0.5f;
constexpr float LongestWait      = 60;
constexpr float LongestAbsence   = 75;  // the own one; the seat is lost before that

// What else kMatchSettings says beside the terms: these are final.
constexpr std::int32_t IsFinalKey = 5;

// What kTeamSelection says that a player has changed: the type of his team, or the team. Side B has tags of its own.
constexpr std::int32_t TypeTag = 1, TeamTag = 3, TagsPerSide = 4;

const bool IsSetupRegistered = RegisterSharedSetup([](MenuController& setup) -> SharedSetup* {
    return OnlineSetup::GetIsDue() ? &setup.GetGameObject().Add<OnlineSetup>() : nullptr;
});

std::string GetElevenKey(int team)
{
    return fmt::format("ML_XI_IDS_{}", team);
}

// An empty message: he needn't wait any more.
void TellToWait(std::string_view message)
{
    CommonUIHandler::Instance().SetMLInfoActive(!message.empty(), std::string(message), true);
}

// The opponent passes over events with numbers that he knows. Nobody sends so many in a second.
void ReturnToSetup()
{
    constexpr std::int64_t TicksPerEvent = TicksInASecond / 100;

    MLManager& session = MLManager::Instance();
    if (const std::optional<MLUserData> saved = LoadSession())
        session.GetEvents().GoOnBehind(
            static_cast<int>(std::abs(Clock::Get().GetUtcTicks() - saved->createdAt) / TicksPerEvent));
    session.AskForMatch();
}

const std::string& GetOwnUser()
{
    return MLManager::Instance().GetSeats().GetOwnUser();
}

const SeatedPlayer* GetOpponent()
{
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    return seats.GetHomePlayer(seats.GetOtherSide());
}
}

void OnlineSetup::Begin(const AgreedMatch& match)
{
    GameManager& game = *GameManager::Instance();
    game.SetGameMode(Defines::GameMode::QUICK_MATCH);
    game.SetMatchType(Defines::MatchType::MULTIPLAYER | match.type);
    game.Initialize(false, {}, true);
    SetOnlineTeams(match.own, match.opponent, match.isMaster);
    s_Match = match;
    game.LoadLevelAsync(Defines::SceneID::UI_TEAMSELECTION);

    MLManager& session = MLManager::Instance();
    if (session.GetIsReturning())
        return ReturnToSetup();
    SaveSession({ .roomID            = session.GetCurrentRoomName(),
                  .matchType         = match.type,
                  .createdAt         = Clock::Get().GetUtcTicks(),
                  .userDataModel     = MLUserData::Write(ToTable(match.own)),
                  .opponentDataModel = MLUserData::Write(ToTable(match.opponent)),
                  .matchSettings     = MLUserData::Write(ToTable(match.terms)),
                  .isMaster          = match.isMaster,
                  .isInSetUp         = true,
                  .opensRoom         = match.opensRoom });
}

void OnlineSetup::OnCreate()
{
    MLManager& session = MLManager::Instance();
    session.GetEvents().onEvent.Add(this, &OnlineSetup::OnEvent);
    session.onMLEvent.Add(this, &OnlineSetup::OnMLEvent);
    session.onForfeit.Add(this, &OnlineSetup::OnForfeit);
    session.onMLEnterState.Add(this, &OnlineSetup::OnMLEnterState);
    GetGameObject().Add<OpacityGroup>();

    MPTimerPanel& panel = *ResuableUIContainer::Get<MPTimerPanel>();
    for (const bool isOwn : { true, false })
    {
        const int team = static_cast<int>(isOwn ? RankedPlayerType::User : RankedPlayerType::Opponent);
        panel.GetCard(isOwn ? 0 : 1).ShowPlayer(GetPlayerName(isOwn), team, -1, GetTeamColor(team).value_or(Color()));
    }
}

void OnlineSetup::OnDestroy()
{
    s_Match.reset();
    TellToWait("");
    ResuableUIContainer::Hide<MPTimerPanel>();
    if (!MLManager::IsIntanceCreated())
        return;
    MLManager& session = MLManager::Instance();
    session.GetEvents().onEvent.RemoveAll(this);
    session.onMLEvent.RemoveAll(this);
    session.onForfeit.RemoveAll(this);
    session.onMLEnterState.RemoveAll(this);
}

std::string OnlineSetup::GetPlayerName(bool isUser) const
{
    return (isUser ? s_Match->own : s_Match->opponent).name;
}

// A friend's room belongs to a tour, which decides the stake.
std::optional<StadiumTags> OnlineSetup::GetFixedGround() const
{
    return s_Match->isWithFriend ? std::optional(static_cast<StadiumTags>(s_Match->terms.stadium)) : std::nullopt;
}

std::vector<int> OnlineSetup::GetLastEleven(int team) const
{
    std::vector<int>  ids;
    std::stringstream text(Preferences::Get().GetText(GetElevenKey(team), ""));
    for (std::string id; std::getline(text, id, ',');)
        ids.push_back(std::atoi(id.c_str()));
    return ids;
}

void OnlineSetup::Join(UITeamSelection& screen)
{
    m_Teams = &screen;
    Enter(MLState::kSelectTeam);
}

void OnlineSetup::Join(UIMatchSettings& screen)
{
    m_Settings = &screen;
    Enter(MLState::kMatchSettings);
    (s_Match->isMaster ? m_IsOpponentReady : m_IsUserReady) = true;  // one of them chooses for both
}

void OnlineSetup::Join(SquadScreen& screen)
{
    m_Squad = &screen;
    Enter(MLState::kSquadSelection);
}

void OnlineSetup::Enter(MLState step)
{
    m_Step            = step;
    m_HasMet          = false;
    m_IsMovingOn      = false;
    m_IsUserReady     = false;
    m_IsOpponentReady = false;
    m_ConfirmIn       = -1;
    m_MoveOnIn        = -1;
    m_WaitSeconds     = 0;
    SetIsOpen(false);
    TellToWait("SYNCING, PLEASE WAIT...");
    MLManager::Instance().SetLocalUserState(step);
}

void OnlineSetup::SetIsOpen(bool isOpen)
{
    GetComponent<OpacityGroup>()->SetTakesInput(isOpen);
}

bool OnlineSetup::GetIsOpponentHere() const
{
    return std::ranges::all_of(MLManager::Instance().GetRemotePlayers(),
                               [this](const auto& remote) { return remote.second.state >= m_Step; });
}

void OnlineSetup::Meet()
{
    m_HasMet      = true;
    m_WaitSeconds = 0;
    if (m_IsUserReady)
        return TellToWait("PLEASE WAIT FOR OPPONENT'S INPUT...");
    TellToWait("");
    SetIsOpen(true);
    m_Times[GetOwnUser()].Start(m_Step == MLState::kSelectTeam ? TimeForTeam : TimeForOthers);
    m_Sent.reset();
    OnChanged();
}

void OnlineSetup::OnFrame()
{
    MLManager& session = MLManager::Instance();
    if (m_HasLeft || m_IsMovingOn || m_Step == MLState::kNone)
        return;
    const float seconds = session.GetRealSeconds();
    const bool  isAway  = session.GetClient().GetState() != RoomClient::State::InRoom;
    m_AwaySeconds       = isAway ? m_AwaySeconds + seconds : 0;
    // A server may take the line again, and never answer.
    if (m_AwaySeconds > LongestAbsence)
        return Leave("THE SERVER CAN'T BE REACHED. TRY AGAIN...");
    // Meanwhile nobody's time runs. MLManager knows how long the others may be away.
    if (isAway || session.GetIsAnybodyAway())
        return;
    if (!m_HasMet && GetIsOpponentHere())
        Meet();
    UpdateTimes(seconds);
    if (m_ConfirmIn >= 0 && (m_ConfirmIn -= seconds) < 0)
        SendChoice();

    const bool isWaiting = !m_HasMet || (m_IsUserReady && !m_IsOpponentReady);
    m_WaitSeconds        = isWaiting ? m_WaitSeconds + seconds : 0;
    if (m_WaitSeconds > LongestWait)
        return Leave("YOUR OPPONENT HAS LEFT");
    if (!m_HasMet || !m_IsUserReady || !m_IsOpponentReady)
        return;
    if (m_MoveOnIn < 0)
        m_MoveOnIn = SecondsToMoveOn;
    if ((m_MoveOnIn -= seconds) < 0)
        MoveOn();
}

void OnlineSetup::UpdateTimes(float seconds)
{
    const std::string& own = GetOwnUser();
    for (auto& [user, time] : m_Times)
        if (time.Step(seconds) && user == own)
            OnTimeOver();
    const bool isShown = m_Times[own].GetIsShown();
    if (isShown != std::exchange(m_IsTold, isShown))
    {
        const Countdown::Limit limit = m_Step == MLState::kSelectTeam ? TimeForTeam : TimeForOthers;
        MLManager::Instance().GetEvents().RaiseEvent(kTimerDataSync,
                                                     isShown ? TellTimerStart(own, limit.seconds) : TellTimerStop(own));
    }
    ShowTimes();
}

// An eleven that he was still changing may lack bowlers or a keeper.
void OnlineSetup::OnTimeOver()
{
    if (SquadScreen* squad = m_Squad.Get(); squad && m_Step == MLState::kSquadSelection && m_HasMet)
    {
        MenuController& setup = *MenuController::Instance();
        setup.PickDefault(setup.GetDraft().user);
        squad->Refresh();
    }
    OnConfirmed();
}

void OnlineSetup::ShowTimes()
{
    MPTimerPanel& panel = *ResuableUIContainer::Show<MPTimerPanel>();
    // Beside the button that ends the choice; above what the player is told while he waits.
    panel.SetAnimationState(GetComponent<OpacityGroup>()->GetTakesInput() ? 1.0f : 0.0f);
    panel.GetCard(0).ShowTime(m_Times[GetOwnUser()]);
    if (const SeatedPlayer* opponent = GetOpponent())
        panel.GetCard(1).ShowTime(m_Times[opponent->user]);
}

void OnlineSetup::OnChanged()
{
    if (!m_HasMet || m_IsUserReady)
        return;
    EventChannel& events = MLManager::Instance().GetEvents();
    if (m_Step == MLState::kMatchSettings)
        return events.RaiseEvent(kMatchSettings, ToTable(ReadGround()));
    if (m_Step != MLState::kSelectTeam)
        return;
    const UITeamSelection::Choice choice = m_Teams.Get()->GetChoice();
    if (choice == m_Sent)
        return;
    const std::int32_t tag  = m_Sent && choice.type == m_Sent->type ? TeamTag : TypeTag;
    const std::int32_t side = MLManager::Instance().GetSeats().GetOwnSide() == UserTeam::TeamA ? 0 : TagsPerSide;
    events.RaiseEvent(kTeamSelection, { { Params[0], side + tag },
                                        { Params[1], static_cast<std::int32_t>(choice.index) },
                                        { Params[2], static_cast<std::int32_t>(choice.type) } });
    m_Sent = choice;
}

void OnlineSetup::OnConfirmed()
{
    if (!m_HasMet || m_IsUserReady || m_ConfirmIn >= 0)
        return;
    m_Times[GetOwnUser()].Stop();
    SetIsOpen(false);
    TellToWait(m_IsOpponentReady ? "SYNCING, PLEASE WAIT..." : "PLEASE WAIT FOR OPPONENT'S INPUT...");
    m_ConfirmIn = m_Step == MLState::kSelectTeam ? SecondsToConfirm : 0;
}

void OnlineSetup::SendChoice()
{
    EventChannel& events = MLManager::Instance().GetEvents();
    if (m_Step == MLState::kSelectTeam)
        events.RaiseEvent(kClientReadyState, { { Params[0], static_cast<std::int32_t>(m_Teams.Get()->GetChoice().index) } });
    else if (m_Step == MLState::kMatchSettings)
    {
        s_Match->terms = ReadGround();
        Table terms    = ToTable(s_Match->terms);
        terms.Set(IsFinalKey, 0);
        events.RaiseEvent(kMatchSettings, std::move(terms));
    }
    else
    {
        const Lineup&          lineup = MenuController::Instance()->GetDraft().user;
        const std::vector<int> eleven = GetPlayingOrder(lineup);
        Preferences::Get().SetText(GetElevenKey(lineup.team), fmt::format("{}", fmt::join(lineup.GetElevenIds(), ",")));
        events.RaiseEvent(kClientReadyState, { { Params[0], Protocol::IntList(eleven.begin(), eleven.end()) } });
    }
    m_IsUserReady = true;
}

void OnlineSetup::MoveOn()
{
    MenuController& setup = *MenuController::Instance();
    m_IsMovingOn          = true;
    if (m_Step == MLState::kSelectTeam)
        return m_Teams.Get()->MoveOn();
    if (m_Step == MLState::kMatchSettings)
    {
        setup.SwitchState<UISquadSelection>();
        return;
    }

    m_HasLeft         = true;
    AgreedMatch match = *s_Match;
    match.own         = MakeTeam(true);
    match.opponent    = MakeTeam(false);
    TellToWait("");
    EnterAgreedMatch(match);
}

SharedTeam OnlineSetup::MakeTeam(bool isUser) const
{
    const GameManager& game   = *GameManager::Instance();
    const int          id     = isUser ? game.userTeam : game.opponentTeam;
    const bool         isCard = id == static_cast<int>(isUser ? RankedPlayerType::User : RankedPlayerType::Opponent);
    SharedTeam         team   = isCard ? (isUser ? s_Match->own : s_Match->opponent) : SharedTeam{ .teamId = id };
    team.places               = isUser ? GetPlayingOrder(MenuController::Instance()->GetDraft().user) : m_RivalsEleven;
    return team;
}

OnlineTerms OnlineSetup::ReadGround() const
{
    const GroundPicker& picker   = m_Settings.Get()->GetGroundPicker();
    const MatchSettings settings = MakeMatchSettings({ .time = picker.GetTime() }, picker.GetGround());
    OnlineTerms         terms    = s_Match->terms;
    terms.stadium                = settings.stadium;
    terms.stadiumMode            = settings.stadiumMode;
    terms.pitch                  = static_cast<int>(settings.pitchType);
    return terms;
}

void OnlineSetup::OnEvent(const RoomEvent& event)
{
    const MLManager&    session = MLManager::Instance();
    const Table*        data    = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender  = session.FindSender(event);
    if (!data || !sender || sender != GetOpponent() || m_HasLeft)
        return;
    // What he says before he is on this screen too belongs to another one: this game may have been away.
    if (event.code == kTimerDataSync)
        FollowTimer(m_Times[sender->user], *data);
    else if (!GetIsOpponentHere())
        return;
    else if (event.code == kTeamSelection && m_Step == MLState::kSelectTeam && !m_IsOpponentReady)
        TakeTeam(*data);
    else if (event.code == kMatchSettings && m_Step == MLState::kMatchSettings && !m_IsOpponentReady)
        TakeGround(*data);
    else if (event.code == kClientReadyState && !m_IsOpponentReady)
        TakeReady(*data);
}

// A player comes to the first screen once. If he does again, his game was killed, and knows nothing of what was chosen.
void OnlineSetup::OnMLEnterState(const SeatedPlayer&, const Table& data)
{
    const bool isFirstScreen = data.Get<std::int32_t>(RAISE_EVENT_GAME_STATE) == static_cast<int>(MLState::kSelectTeam);
    const bool isHisFirst    = m_Step == MLState::kNone || (m_Step == MLState::kSelectTeam && !m_HasMet);
    if (!isFirstScreen || isHisFirst || m_HasLeft)
        return;
    if (m_Step == MLState::kSelectTeam && !m_IsMovingOn)
        Enter(m_Step);
    else
        MenuController::Instance()->SwitchState<UITeamSelection>();
}

void OnlineSetup::TakeTeam(const Table& data)
{
    const UITeamSelection::Choice choice{ static_cast<Defines::TeamType>(data.Get<std::int32_t>(Params[2], -1)),
                                          data.Get<std::int32_t>(Params[1], -1) };
    if (m_Teams.Get()->ShowRivalsChoice(choice))
        m_Rivals = choice;
}

void OnlineSetup::TakeGround(const Table& data)
{
    const std::optional<OnlineTerms> terms = ReadTerms(data);
    if (!terms || terms->overs != s_Match->terms.overs || terms->difficulty != s_Match->terms.difficulty ||
        !m_Settings.Get()->GetGroundPicker().Show(static_cast<StadiumTags>(terms->stadium),
                                                  static_cast<StadiumMode>(terms->stadiumMode)))
        return Leave("THIS MATCH CAN'T BE PLAYED HERE");
    s_Match->terms    = *terms;
    m_IsOpponentReady = data.Find<std::int32_t>(IsFinalKey) != nullptr;
}

void OnlineSetup::TakeReady(const Table& data)
{
    if (m_Step == MLState::kSelectTeam)
    {
        m_Rivals.index    = data.Get<std::int32_t>(Params[0], -1);
        m_IsOpponentReady = m_Teams.Get()->ShowRivalsChoice(m_Rivals);
    }
    else if (m_Step == MLState::kSquadSelection)
    {
        const auto eleven = data.Get<Protocol::IntList>(Params[0]);
        m_RivalsEleven.assign(eleven.begin(), eleven.end());
        m_IsOpponentReady = !eleven.empty() && GetCanPlay(MakeTeam(false));
    }
    if (!m_IsOpponentReady)
        return Leave("YOUR OPPONENT'S TEAM CAN'T PLAY HERE");
    if (!m_IsUserReady && m_ConfirmIn < 0)
        Toasts::Raise("OPPONENT IS WAITING FOR YOUR INPUT");
}

void OnlineSetup::OnMLEvent(const MLEventData& news)
{
    if (m_HasLeft)
        return;
    if (news.Parameters.contains(MLManagerEvents::kConnectionMaxAttemptsFailure))
        return Leave("THE SERVER CAN'T BE REACHED. TRY AGAIN...");
    CommonUIHandler::Instance().OnMLEvent(news);
}

void OnlineSetup::OnForfeit(bool isWon)
{
    Leave(isWon ? "YOUR OPPONENT HAS LEFT" : "THE MATCH WAS CANCELLED");
}

// Nothing is paid yet.
void OnlineSetup::Leave(std::string_view message)
{
    if (std::exchange(m_HasLeft, true))
        return;
    CommonUIHandler::Instance().OnMLEvent({ { { MLManagerEvents::kPlayerEnteredRoom, std::string() } } });  // no overlay stays
    TellToWait("");
    Toasts::Raise(message);
    MLManager::Instance().Disconnect();
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::UI_MULTIPLAYER_HOME);
}
