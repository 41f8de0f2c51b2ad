#include "setup/teams/MenuController.h"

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
    static SharedSetupMaker maker;
    return maker;
}
}

bool RegisterSharedSetup(SharedSetupMaker maker)
{
    GetSharedSetupMaker() = std::move(maker);
    return true;
}

void MenuController::OnStart()
{
    GameManager&    game   = *GameManager::Instance();
    GameDataReader& tables = GameDataReader::Instance();
    if (tables.m_allPlayersDetailsDict.empty() && !tables.LoadData())
        return Log::Error("No match can be set up: see above what is missing.");
    tables.InitSingleMatchInfo(game.GetGameMode());

    if (game.GetGameMode() == Defines::GameMode::TOURNAMENT)
    {
        BeginDraft();
        InitializeStateMachine();
        SwitchState<UISquadSelection>();
        return;
    }
    s_Fixture = {};
    if (Has(game.GetMatchType(), Defines::MatchType::MULTIPLAYER) && GetSharedSetupMaker())
        m_Shared = GetSharedSetupMaker()(*this);
    InitializeStateMachine();
    SwitchState<UITeamSelection>();
    // The home screen has settled this already, unless the player came another way.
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

void MenuController::BeginDraft()
{
    GameManager& game = *GameManager::Instance();
    game.SetIsElvaneAddedToSquad(false);
    m_Draft = { .user = { .team = game.GetMatchEntry().userTeam, .squad = GetSquad(game, game.GetMatchEntry().userTeam, true) },
                .opponent = { .team  = game.GetMatchEntry().opponentTeam,
                              .squad = GetSquad(game, game.GetMatchEntry().opponentTeam, false) } };
    PickDefault(m_Draft.user);
    PickDefault(m_Draft.opponent);
}

void MenuController::PickDefault(Lineup& lineup) const
{
    const bool       isUser = &lineup == &m_Draft.user;
    std::vector<int> lastEleven;
    if (isUser)
        lastEleven = m_Shared ? m_Shared->GetLastEleven(lineup.team) : s_Fixture.lastEleven;
    PickDefaultEleven(lineup, GetRules(isUser), lastEleven);
}

bool MenuController::ConfirmElevens() const
{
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

void MenuController::LoadGamePlay()
{
    GameManager& game = *GameManager::Instance();
    game.SetElevens(GetPlayingOrder(m_Draft.user), GetPlayingOrder(m_Draft.opponent));
    game.SetIsElvaneAddedToSquad(m_Draft.user.hasGuestStar);
    game.CountMatch();
    game.SetIsMatchActive(true);

    // The entry first: killed between the two saves, the player has his match rather than only its bill.
    game.SaveGameEntryPrefs();
    if (s_Fixture.onMatchStart)
        s_Fixture.onMatchStart(m_Draft.user.GetElevenIds());
    game.SaveUserProfileData();

    if (game.GetGameMode() == Defines::GameMode::QUICK_MATCH)
        Preferences::Get().SetInt("GameSettingOneTime", 1);
    if (!s_Fixture.onLeaving || !s_Fixture.onLeaving())
        game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}
