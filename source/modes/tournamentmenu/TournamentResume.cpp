/*
 * Sums up a run that has already begun and offers to go on with it or to enter a new one. OnShow
 * labels the buttons, then UpdateMatchDetails shows either the user's next fixture or the end of
 * the run, with the team's figures from ShowFigures. OnResume hands over to
 * TournamentStateManager::GoOn. OnNewTournament goes through several checks first, and the old run
 * stays in place until a new one is really entered.
 */
#include "modes/tournamentmenu/TournamentResume.h"

#include "core/defines/SceneDefines.h"
#include "core/defines/Wallet.h"
#include "core/events/Toasts.h"
#include "core/sound/SoundManager.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tournamentmenu/TournamentStateManager.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/Standings.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/LeaningSplit.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using namespace TournamentFactory;

REFLECT(TournamentResume)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HeadingTxt);
    FIELD(m_Note);
    FIELD(m_Split);
    FIELD(m_TextInfo);
    FIELD(m_NextTitle);
    FIELD(m_UserImage);
    FIELD(m_OpponentImage);
    FIELD(m_Ended);
    FIELD(m_EndText);
    FIELD(m_Champion);
    FIELD(m_UserTeam);
    FIELD(m_RankCell);
    FIELD(m_PointCell);
    FIELD(m_GroupRankTitle);
    FIELD(m_GroupRanking);
    FIELD(m_UserMatches);
    FIELD(m_UserWin);
    FIELD(m_UserLoss);
    FIELD(m_UserTieTitle);
    FIELD(m_UserTie);
    FIELD(m_Points);
    FIELD(m_NewButton);
    FIELD(m_ResumeButton);
    METHOD(OnResume);
    METHOD(OnNewTournament);
}

void TournamentResume::OnShow()
{
    Tournaments::Instance().startTournament();
    // Both labels lead to OnResume; only the wording depends on whether the run is over.
    m_ResumeButton.Get()->SetUIButtonType(GetIsFinished(GetShownRun()) ? "RESULT" : "RESUME", ButtonType::GREEN);

    const char* label = Tournaments::Instance().GetCurrent().isReplay ? "REPLAY" : "NEW";
    // An empty cost means that entry takes no tickets, and the button then shows no count. A cost
    // of 3 reads "x 3".
    const auto  cost  = Tournaments::Instance().GetEntryCost(GameManager::Instance()->GetMatchKind().tournamentType);
    if (cost)
        m_NewButton.Get()->SetIconandCountButton(label, Wallet::Tickets, fmt::format("x {}", cost->value), ButtonType::BLUE);
    else
        m_NewButton.Get()->SetUIButtonType(label, ButtonType::GREEN);
    UpdateMatchDetails();
    SoundManager::Instance().PlayMainMenuSound();
}

void TournamentResume::UpdateMatchDetails()
{
    const TournamentPrefs& run = GetShownRun();
    SetWords(m_HeadingTxt, run.name);
    m_UserTeam.Get()->Show(run.userTeam);
    ShowFigures();

    // Empty when the user's team has no match left to play; this one value decides between the two
    // panels.
    const std::optional<std::size_t> next = FindUserFixture(run);
    SetWords(m_Note, next ? "You are still in it" : "");
    SetShown(m_TextInfo, next.has_value());
    SetShown(m_Ended, !next);
    if (!next)
    {
        // Without a winning team, marked by a negative number, the user's own team stands in for
        // the champion.
        const int champion = run.tournamentWinner >= 0 ? run.tournamentWinner : run.userTeam;
        SetWords(m_EndText, GetEndText(run));
        m_Champion.Get()->Show(champion);
        return m_Split.Get()->SetColors(GetTeamBackdrop(champion), GetTeamBackdrop(champion));
    }
    const Match& fixture = run.fixtures[*next];
    // A crusade always gets the plain title, even if its fixtures carry the KnockOut stage.
    const bool   isNamed = fixture.stage == TournamentStage::KnockOut && run.tournamentFormat != TournamentFormat::Crusade;
    SetWords(m_NextTitle, isNamed ? GetStageText(run, *next) : "Next match");
    // The signs follow the fixture's own order, so m_UserImage shows Team1, whichever side the
    // user's team is on.
    m_UserImage.Get()->Show(fixture.Team1);
    m_OpponentImage.Get()->Show(fixture.Team2);
    m_Split.Get()->SetColors(GetTeamBackdrop(fixture.Team1), GetTeamBackdrop(fixture.Team2));
}

// A crusade has no points table.
void TournamentResume::ShowFigures()
{
    const TournamentPrefs& run      = GetShownRun();
    const bool             hasTable = run.tournamentFormat != TournamentFormat::Crusade;
    SetShown(m_RankCell, hasTable);
    SetShown(m_PointCell, hasTable);

    if (const std::optional<Place> place = FindPlace(run, run.userTeam); hasTable && place)
    {
        // The pool is named only where there are several and the team's place is not in the super
        // series. Groups count from 0, so group 1 reads "Rank in pool 2".
        const bool isInPool = run.totalGroups > 1 && !place->isInSuperSeries;
        SetWords(m_GroupRankTitle, isInPool ? fmt::format("Rank in pool {}", place->group + 1) : "Rank");
        SetWords(m_GroupRanking, std::to_string(place->rank));
        SetWords(m_Points, std::to_string(place->points));
    }
    const TeamRecord record = GetTeamRecord(run, run.userTeam);  // also after the pool's matches
    SetWords(m_UserMatches, std::to_string(record.played));
    SetWords(m_UserWin, std::to_string(record.won));
    SetWords(m_UserLoss, std::to_string(record.lost));
    // Takes the first fixture's match type for the whole run, so the run needs at least one
    // fixture.
    SetWords(m_UserTieTitle, run.fixtures.front().matchType == Defines::MatchType::TEST_MATCH ? "Drawn" : "Tied");
    SetWords(m_UserTie, std::to_string(record.tied));
}

void TournamentResume::OnResume()
{
    TournamentStateManager::Instance()->GoOn();
}

// The order of the checks decides which message the player gets: missing tickets first, then the
// poll, then the tournament's story, and last the question about giving up the present run.
void TournamentResume::OnNewTournament()
{
    using Orvel::UI::PopupBuilder;
    const TournamentPrefs& run  = GetShownRun();
    const auto             cost = Tournaments::Instance().GetEntryCost(GameManager::Instance()->GetMatchKind().tournamentType);
    // Only asks whether the tickets suffice; nothing is spent here. OpenSettings passes the cost
    // on to the settings screen.
    if (cost && !PurchaseManager::Instance().CanPurchase(*cost))
        return PopupBuilder::Reset()
            .SetTitle("INSUFFICIENT BALANCE")
            .SetDescription("Insufficient tickets to proceed, buy it from Store.")
            .SetButton("OK")
            .SetStoreButton(StoreBundleType::Tickets)
            .Show();
    // The poll blocks a new tournament only while this run is unfinished.
    if (run.IsActiveInFBPoll && !GetIsFinished(run))
        return Toasts::Raise("THIS TOURNAMENT IS ACTIVE IN FB POLL, YOU WILL NOT BE ABLE TO INITIATE A NEW TOURNAMENT.");
    const TournamentStory::Plan* story = TournamentStory::Find(GameManager::Instance()->GetMatchKind().tournamentType);
    // A story with its own handler takes over completely, so neither the question nor OpenEntry
    // follows from here.
    if (story && story->onNewWanted)
        return story->onNewWanted();
    // Opening the entry does not yet end the old run. Enter resets it once the choice is made, so
    // a player who backs out returns to this screen with the run intact.
    const auto beginAnew = [] { TournamentStateManager::Instance()->OpenEntry(); };
    if (GetIsFinished(run))
        return beginAnew();
    // The answer comes later, when this screen may be gone, so the callback is bound to its
    // lifetime.
    PopupBuilder::Reset()
        .SetTitle("NEW TOURNAMENT")
        .SetDescription("THIS TOURNAMENT ENDS AS SOON AS YOU ENTER A NEW ONE. BEGIN AGAIN?")
        .SetButton("YES", WhileAlive(*this, beginAnew))
        .SetSafeButton("NO")
        .Show();
}

void TournamentResume::OnClickBack()
{
    // Leaves without a question, unlike TournamentResult::OnNext, which may go through AskToLeave.
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}
