/*
 * Decides which screen of the tournament scene is open. OnStart makes sure that tables and a
 * tournament exist, then SwitchScreen chooses between entering a run, going straight on with it
 * and asking whether to resume. A new run passes from OpenEntry through the settings to Enter,
 * which stores the choice, starts the run and calls GoOn. GoOn gives the tournament's story the
 * first turn and otherwise opens the home screen that fits the format.
 */
#include "modes/tournamentmenu/TournamentStateManager.h"

#include "core/defines/SceneDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/GameSpeed.h"
#include "modes/tournamentmenu/TournamentMainMenu.h"
#include "modes/tournamentmenu/TournamentMainMenu_Crusade.h"
#include "modes/tournamentmenu/TournamentResume.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "setup/options/UIMatchSettings.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

REFLECT(TournamentStateManager)
{
    Base<Orvel::UI::StateMachine>();
}

namespace
{
// False for the leagues of twenty overs
bool GetOffersFiftyOvers(TournamentType type)
{
    using enum TournamentType;
    constexpr std::array OnlyShort{ IPL_2022, IPL_2021, IPL_2013, IPL_2023, T20_WORLD_CUP_2022 };
    return std::ranges::count(OnlyShort, type) == 0;
}

// Sets up a playable run without any entry screen. The type is set before GetRun is dereferenced,
// and its list of teams must not be empty, since the first one becomes the user's.
void BeginTrial()
{
    Tournaments& tournaments = Tournaments::Instance();
    tournaments.setTournamentType(TournamentType::T20_WORLD_CUP_2022);
    TournamentPrefs& run         = *tournaments.GetRun();
    run.userTeam                 = run.teamsInTournament.front();
    run.tournamentSettings.overs = 20;
    tournaments.startTournament();
}

void LoadMainMenu()
{
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}

// Called back by the settings screen once the player has chosen. An earlier run is reset before
// GetRun, so that team and settings go into the fresh run and are not wiped by the reset.
void Enter(const TournamentChoice& choice)
{
    Tournaments& tournaments = Tournaments::Instance();
    if (tournaments.hasTournamentStarted())
        tournaments.ResetTournamentPrefs();
    TournamentPrefs& run   = *tournaments.GetRun();
    run.userTeam           = choice.team;
    run.tournamentSettings = choice.settings;
    tournaments.startTournament();
    TournamentStateManager::Instance()->GoOn();
}
}

void TournamentStateManager::OnStart()
{
    // The tables and the tournament are missing only if this scene was started directly.
    GameManager& game = *GameManager::Instance();
    // The tables are loaded before BeginTrial, which needs a tournament's teams.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    if (!game.isTournament())
        BeginTrial();
    GameSpeed::Get().SetTimeScale(1);
    // The state machine has to be initialized before SwitchScreen, which opens a state at once.
    InitializeStateMachine();
    SwitchScreen();
}

void TournamentStateManager::SwitchScreen()
{
    Tournaments& tournaments = Tournaments::Instance();
    // Reads the flag and clears it in one step, so it skips the resume screen once only. A prize
    // still due skips that screen too.
    const bool   isFromMatch = std::exchange(tournaments.isLastGameSeen, false);
    if (!tournaments.hasTournamentStarted())
        OpenEntry();
    else if (isFromMatch || !tournaments.GetCurrent().duePrize.empty())
        GoOn();
    else
        SwitchState<TournamentResume>();
}

void TournamentStateManager::OpenEntry(int team)
{
    // The team may already be decided: in a league with a bought squad, and on a tour that is paid but not yet planned.
    const TournamentPrefs& run = *Tournaments::Instance().GetRun();
    // The stored team counts only before the run has started. For a started run, as when the
    // player wants a new one, the team stays open and can be chosen again.
    if (team < 0 && !Tournaments::Instance().hasTournamentStarted())
        team = run.userTeam;
    if (run.tournamentFormat == TournamentFormat::Tour)
        return Open(team >= 0 ? "CampaignModeSelection" : "TournamentTeamSelection");

    const bool isOfTests = GameManager::Instance()->GetMatchKind().tournamentType == TournamentType::TEST_CHAMPIONSHIP;
    // The Test championship picks its team on a separate screen first; the settings then offer
    // that single team. Other tournaments offer all their teams in the settings.
    if (isOfTests && team < 0)
        return Open("TourTeamSelection");
    if (isOfTests)
        GameManager::Instance()->SetMatchType(Defines::MatchType::TEST_MATCH);
    TournamentEntry entry{ .teams     = team >= 0 ? std::vector{ team } : run.teamsInTournament,
                           .onEntered = &Enter,
                           .onBack    = [this, isOfTests] { isOfTests ? OpenEntry() : LeaveEntry(); } };
    entry.features.isTest              = isOfTests;
    entry.features.hasFiftyOvers       = GetOffersFiftyOvers(GameManager::Instance()->GetMatchKind().tournamentType);
    entry.features.grounds.allowsNight = !isOfTests;
    OpenSettings(std::move(entry));
}

void TournamentStateManager::LeaveEntry()
{
    // A started run still exists here because only Enter resets it.
    if (Tournaments::Instance().hasTournamentStarted())
        SwitchState<TournamentResume>();
    else
        LoadMainMenu();
}

void TournamentStateManager::OpenSettings(TournamentEntry entry)
{
    entry.tickets             = Tournaments::Instance().GetEntryCost(GameManager::Instance()->GetMatchKind().tournamentType);
    // The settings screen is filled while it is still closed, and SwitchState comes last, so it
    // opens with the entry, its cost and the time of day in place.
    UIMatchSettings& settings = *GetStateOfType<UIMatchSettings>();
    settings.SetTournament(std::move(entry));
    settings.GetGroundPicker().SetTime(
        static_cast<StadiumMode>(GetShownRun().tournamentSettings.stadiumMode));  // the last run's
    SwitchState<UIMatchSettings>();
}

void TournamentStateManager::GoOn()
{
    // When the story is over it loads this scene again, which then opens the home screen.
    Tournaments&                 tournaments = Tournaments::Instance();
    const TournamentStory::Plan* story       = TournamentStory::Find(tournaments.GetCurrent().tournamentType);
    // True only if a story exists, has a handler and that handler takes over. The flag then
    // outlasts the reload of the scene, and SwitchScreen comes back here instead of asking whether
    // to resume.
    tournaments.isLastGameSeen = story && story->onEntered && story->onEntered(Defines::SceneID::UI_TOURNAMENT_MENU);
    if (!tournaments.isLastGameSeen)
        OpenHome();
}

void TournamentStateManager::OpenHome()
{
    const TournamentFormat format = Tournaments::Instance().GetRun()->tournamentFormat;
    if (format == TournamentFormat::Tour)
        Open("TourHomeMenu");
    else if (format == TournamentFormat::Crusade)
        SwitchState<TournamentMainMenu_Crusade>();
    else if (Tournaments::Instance().GetCurrent().tournamentType == TournamentType::TEST_CHAMPIONSHIP)
        Open("WTCMainMenu");
    else
        SwitchState<TournamentMainMenu>();

    // Runs after the switch, so the story's handler finds the home screen already chosen.
    const TournamentStory::Plan* story = TournamentStory::Find(Tournaments::Instance().GetCurrent().tournamentType);
    if (story && story->onHomeOpened)
        story->onHomeOpened();
}

void TournamentStateManager::AskToLeave()
{
    using Orvel::UI::PopupBuilder;
    const TournamentProgressionData& record = Tournaments::Instance().GetCurrent();
    // Once a run is over and paid, its card begins a new one.
    const bool                       isKept = record.GetIsWaiting();
    if (record.tournamentType == TournamentType::CAMPAIGN_MODE)
        return PopupBuilder::ShowExitCampainPopup(isKept, &LoadMainMenu);
    // The warning about the rematch below appears only if one is possible and the record is not
    // waiting; otherwise the usual exit question is enough.
    if (isKept || !TournamentFactory::GetCanRematch(GetShownRun()))
        return PopupBuilder::ShowExitTurnamentPopup(isKept, &LoadMainMenu);
    PopupBuilder::Reset()
        .SetTitle("Exit tournament")
        .SetDescription("DO YOU WANT TO EXIT THIS TOURNAMENT ?\nThis is your last chance for a rematch.", true)
        .SetButton("Yes", &LoadMainMenu)
        .SetSafeButton("No")
        .Show();
}

void TournamentStateManager::OnDestroyStateMachine()
{
    Orvel::HardwareBackButtonController::Dispose();
}
