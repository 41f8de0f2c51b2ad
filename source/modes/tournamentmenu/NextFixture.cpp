#include "modes/tournamentmenu/NextFixture.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchLaws.h"
#include "core/defines/SceneDefines.h"
#include "data/saves/CachedData.h"
#include "data/tables/GameDataReader.h"
#include "engine/WhileAlive.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/TournamentFBPoll.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "setup/options/Costs.h"
#include "setup/options/Grounds.h"
#include "setup/options/UIStadiumSelection.h"
#include "setup/teams/MenuController.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"
#include "user/downloads/DLCFileManager.h"
#include "user/downloads/DLCPopView.h"
#include "user/manager/GameManager.h"
#include "user/profile/InternetStatus.h"

namespace
{
using Orvel::UI::PopupBuilder;

// In a tournament of the poll the player must wait between two matches. A video shortens the time.
bool CheckWait(Component& screen)
{
    const TournamentPrefs& run = GetShownRun();
    if (!run.IsActiveInFBPoll)
        return true;  // needs no server, so a tour or cup is played without a connection too
    if (!isInternetConnectionAvailable(false))
    {
        PopupBuilder::Reset()
            .SetTitle("INTERNET ERROR")
            .SetDescription("You need to connect to internet to play the match.", true)
            .SetButton("OK")
            .Show();
        return false;
    }
    if (TournamentFBPoll::GetSecondsToNextMatch(run) <= 0)
        return true;

    const auto skipWait = [] {
        Tournaments::Instance().GetRun()->NextMatchStartDate.clear();
        Tournaments::Instance().Save(GameManager::Instance()->GetMatchKind().tournamentType);
    };
    PopupBuilder::Reset()
        .SetTitle("UNLOCK MATCH")
        .SetDescription("Watch video to unlock next match?", true)
        .SetButton("YES", WhileAlive(screen,
                                     [&screen, skipWait] {
                                         WatchVideoThen(screen, ToText(AdPlacement::TM_TournamentUnlock), skipWait);
                                     }))
        .SetButton("NO")
        .Show();
    return false;
}

void OnMatchStart(std::size_t fixture, const std::vector<int>& eleven)
{
    TournamentPrefs& run       = *Tournaments::Instance().GetRun();
    run.activeFixture          = static_cast<int>(fixture);
    run.lastMatchPlayingEleven = eleven;
    CachedData::Set("LastPlayedTournamentID", static_cast<int>(GameManager::Instance()->GetMatchKind().tournamentType));
    Tournaments::Instance().Save(GameManager::Instance()->GetMatchKind().tournamentType);
}

bool TellOnTheWay()
{
    const TournamentStory::Plan* story = TournamentStory::Find(GameManager::Instance()->GetMatchKind().tournamentType);
    return story && story->onSquadChosen && story->onSquadChosen(Defines::SceneID::GAMEPLAY);
}

FixtureSetup GetSetup(const TournamentPrefs& run, std::size_t index)
{
    const TournamentFactory::Match& fixture = run.fixtures[index];
    FixtureSetup                    setup{ .userTeam     = run.userTeam,
                                           .opponentTeam = GetOpponent(fixture, run.userTeam),
                                           .type         = fixture.matchType,
                                           .settings     = run.tournamentSettings,
                                           .offersPitch  = true,
                                           .isDomestic = GameDataReader::Instance().GetIsDomestic(GameManager::Instance()->GetMatchKind()),
                                           .lastEleven = run.lastMatchPlayingEleven,
                                           .onLeaving  = &TellOnTheWay };
    setup.onMatchStart     = [index](const std::vector<int>& eleven) { OnMatchStart(index, eleven); };
    setup.settings.stadium = TournamentFactory::GetGround(run, index);
    if (fixture.overs > 0)
        setup.settings.overs = fixture.overs;
    setup.settings.maxOversPerBowler = GetOversPerBowler(setup.settings.overs);
    // On a tour each format has a squad of its own, whose first match doesn't begin with the eleven of another one.
    if (run.tournamentFormat == TournamentFormat::Tour && index > 0 &&
        run.fixtures[index - 1].iMatchCategory != fixture.iMatchCategory)
        setup.lastEleven.clear();
    return setup;
}
}

void PlayNextFixture(Orvel::UI::StateMachine& screens)
{
    const TournamentPrefs&           run   = GetShownRun();
    GameManager&                     game  = *GameManager::Instance();
    const std::optional<std::size_t> index = TournamentFactory::FindUserFixture(run);
    if (!index || !CheckWait(screens))
        return;

    const MatchSettings* match = game.GetMatchSettings();
    const bool isUnderWay      = game.GetMatchEntry().isMatchActive && match && run.activeFixture == static_cast<int>(*index);
    const int  ground          = isUnderWay ? match->stadium : TournamentFactory::GetGround(run, *index);
    if (!CheckGroundIsDownloaded(static_cast<StadiumTags>(ground)))
        return;
    if (isUnderWay)
    {
        game.SetMatchType(run.fixtures[*index].matchType);
        return game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    }

    // On a tour and in the Test championship each ground is new to the player, and he reads its conditions.
    if (run.tournamentFormat == TournamentFormat::Tour ||
        game.GetMatchKind().tournamentType == TournamentType::TEST_CHAMPIONSHIP)
    {
        screens.GetStateOfType<UIStadiumSelection>()->SetFixture(GetSetup(run, *index));
        screens.SwitchState<UIStadiumSelection>();
        return;
    }
    MenuController::OpenFixture(GetSetup(run, *index));
}

bool hasStadiumsRequired()
{
    using Orvel::UI::DLCPopView;
    std::vector<StadiumTags> missing;
    for (const TournamentFactory::Match& fixture : Tournaments::Instance().GetRun()->fixtures)
    {
        const int  tag    = fixture.stadiumID - 1;
        const auto ground = static_cast<StadiumTags>(tag);
        if (tag >= 0 && GameManager::Instance()->isStadiumDlcBased(ground) &&
            !DLCFileManager::Instance().IsStadiumDownloaded(ground) && std::ranges::count(missing, ground) == 0)
            missing.push_back(ground);
    }
    if (!missing.empty())
        ResuableUIContainer::Show<DLCPopView>()->UpdateView(DLCPopView::popupType::Tournament, missing);
    return missing.empty();
}
