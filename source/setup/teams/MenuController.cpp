/*
 * Runs the setup of a match, from the first screen to the loading of the game. OnStart either
 * takes the tournament's fixture, which OpenFixture stored before the scene was loaded, or opens
 * the choice of teams. BeginDraft builds both lineups in m_Draft, which the squad screens then
 * edit. ConfirmElevens should pass before StartMatch hands the draft to GameManager, since
 * StartMatch doesn't check the rules itself.
 */
#include "setup/teams/MenuController.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/SceneDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/MatchSetup.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/squads/SquadScreen.h"
#include "setup/teams/SharedSetup.h"
#include "setup/teams/SingleMatches.h"
#include "setup/teams/UITeamSelection.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserStatsManager.h"

REFLECT(MenuController)
{
    Base<Orvel::UI::StateMachine>();
}

namespace
{
SharedSetupMaker& GetSharedSetupMaker()
{
    // Created at the first call, so a maker can be registered while other global objects are still
    // being initialised, in whatever order.
    static SharedSetupMaker maker;
    return maker;
}
}

bool RegisterSharedSetup(SharedSetupMaker maker)
{
    GetSharedSetupMaker() = std::move(maker);
    return true;
}

void MenuController::OpenFixture(FixtureSetup fixture)
{
    GameManager& game = *GameManager::Instance();
    game.SetMatchType(fixture.type);
    game.Reset();
    // The type has to be read before this move. The fixture is static, so it outlives the change
    // of scene and OnStart finds it there.
    s_Fixture = std::move(fixture);
    game.LoadLevelAsync(Defines::SceneID::UI_TEAMSELECTION);
}

void MenuController::OnStart()
{
    GameManager&    game   = *GameManager::Instance();
    GameDataReader& tables = GameDataReader::Instance();
    // The tables are loaded once and kept. If that fails, no state is entered, because a draft
    // can't be built without players.
    if (tables.m_allPlayersDetailsDict.empty() && !tables.LoadData())
        return Log::Error("No match can be set up: see above what is missing.");
    tables.InitSingleMatchInfo(game.GetGameMode());

    if (game.GetGameMode() == Defines::GameMode::TOURNAMENT)
    {
        // BeginDraft replaces the whole draft, so the settings must be copied after it. Both must
        // be done before the squad screen opens, which reads the draft at once.
        BeginDraft(s_Fixture.userTeam, s_Fixture.opponentTeam);
        m_Draft.settings = s_Fixture.settings;
        InitializeStateMachine();
        SwitchState<UISquadSelection>();
        return;
    }
    // Drops the fixture of an earlier tournament. Otherwise its limit on overseas players and its
    // callbacks would apply to this match too.
    s_Fixture = {};
    // Ranked matches don't come here: teams and ground are already agreed when the opponent is found.
    if (Has(game.GetMatchType(), Defines::MatchType::MULTIPLAYER) && GetSharedSetupMaker())
        m_Shared = GetSharedSetupMaker()(*this);
    InitializeStateMachine();
    SwitchState<UITeamSelection>();
    // Usually the home screen has already asked about the saved match. Cancelling leads back there: a match that is set up here
    // would replace the saved one.
    if (game.GetMatchEntry().isMatchActive)
        OfferSavedMatch({}, [] { GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU); });
}

void MenuController::OnDestroyStateMachine()
{
    Orvel::HardwareBackButtonController::Dispose();
}

ElevenRules MenuController::GetRules(bool isUser) const
{
    return { .isSuperOver = GameManager::Instance()->GetGameMode() == Defines::GameMode::SUPER_OVER,
             .isDomestic  = s_Fixture.isDomestic,
             .isUser      = isUser };
}

void MenuController::BeginDraft(int userTeam, int opponentTeam)
{
    const GameManager& game = *GameManager::Instance();
    // A new draft also resets the settings, the guest star and the mark for automatic choice. The
    // squads must be there before the elevens are picked, as those are indices into them.
    m_Draft = { .user     = { .team = userTeam, .squad = GetSquad(game.GetMatchTerms(), userTeam, true, opponentTeam) },
                .opponent = { .team = opponentTeam, .squad = GetSquad(game.GetMatchTerms(), opponentTeam, false, userTeam) } };
    PickDefault(m_Draft.user);
    PickDefault(m_Draft.opponent);
}

void MenuController::PickDefault(Lineup& lineup) const
{
    // The side is recognised by its address, so the argument must be a lineup of m_Draft itself; a
    // copy would be treated as the opponent's.
    const bool       isUser = &lineup == &m_Draft.user;
    std::vector<int> lastEleven;
    if (isUser)
        lastEleven = m_Shared ? m_Shared->GetLastEleven(lineup.team) : s_Fixture.lastEleven;
    PickDefaultEleven(lineup, GetRules(isUser), lastEleven);
}

bool MenuController::ConfirmElevens() const
{
    // Stops at the first fault, the user's side first, so one popup appears at a time. Its title
    // names the team, since the fault may be on a side that isn't on the screen.
    for (const Lineup* lineup : { &m_Draft.user, &m_Draft.opponent })
        if (const std::optional<std::string> broken = FindBrokenRule(*lineup, GetRules(lineup == &m_Draft.user)))
        {
            Orvel::UI::PopupBuilder::Reset()
                .SetTitle(GetTeamTitle(lineup->team))
                .SetDescription(*broken)
                .SetButton("OK")
                .Show();
            return false;
        }
    return true;
}

void MenuController::StartMatch()
{
    GameManager& game = *GameManager::Instance();
    // If this is refused, nothing is counted, saved or loaded. The match gets places in the squad,
    // including the fielders added in a super over.
    if (!game.BeginMatch({ .userTeam              = m_Draft.user.team,
                           .opponentTeam          = m_Draft.opponent.team,
                           .matchSettings         = m_Draft.settings,
                           .isMatchActive         = true,
                           .userSelectedSquad     = GetPlayingOrder(m_Draft.user),
                           .opponentSelectedSquad = GetPlayingOrder(m_Draft.opponent),
                           .isElvaneAddedToSquad  = m_Draft.user.hasGuestStar }))
        return;
    game.CountMatch();

    // Saves the match first: if the game is killed between the two saves, the player has the match without paying, not the
    // other way round.
    game.SaveGameEntryPrefs();
    // The tournament gets ids of the chosen players instead of places, because a place may mean
    // another player once the squad has changed.
    if (s_Fixture.onMatchStart)
        s_Fixture.onMatchStart(m_Draft.user.GetElevenIds());
    game.SaveUserProfileData();

    if (game.GetGameMode() == Defines::GameMode::QUICK_MATCH)
        Preferences::Get().SetInt("GameSettingOneTime", 1);
    // If onLeaving returns true, the tournament has taken over the change of scene, and loading
    // the match here as well would compete with it.
    if (!s_Fixture.onLeaving || !s_Fixture.onLeaving())
        game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}
