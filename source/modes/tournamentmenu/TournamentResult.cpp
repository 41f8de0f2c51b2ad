/*
 * Presents the outcome of a run: the champion and runner-up, the trophy and the user's prize.
 * OnShow fills the screen and claims the prize, but keeps the items in m_Prize until the reveal
 * animation has finished, when the popup lists them. OnNext then leaves for the main menu, or asks
 * first while a rematch is still possible.
 */
#include "modes/tournamentmenu/TournamentResult.h"

#include "core/defines/SceneDefines.h"
#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "modes/tournamentmenu/Cups.h"
#include "modes/tournamentmenu/TournamentStateManager.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/LeaningSplit.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

using namespace TournamentFactory;

REFLECT(TournamentResult)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TournamentHeading);
    FIELD(m_TournamentStatus);
    FIELD(m_ExitText);
    FIELD(m_TrophyName);
    FIELD(m_TrophyInfo);
    FIELD(m_Trophy);
    FIELD(m_Split);
    FIELD(m_WinnerFlag);
    FIELD(m_RunnerUp);
    FIELD(m_RunnerUpFlag);
    FIELD(m_RunnerUpTitle);
    FIELD(m_Celebration);
    METHOD(OnNext);
}

void TournamentResult::OnShow()
{
    Tournaments&            tournaments = Tournaments::Instance();
    const TournamentPrefs&  run         = GetShownRun();
    const TournamentConfig& cup         = GetCup(tournaments.GetCurrent().tournamentType);
    // A drawn final has no single winner, so the tie is tested before tournamentWinner is used as
    // a team. The first two teams of the tournament then share the screen, without the title for
    // runners-up. A negative winner that is no tie falls back to the user's team.
    const bool              isDrawn     = run.tournamentWinner == MATCH_TIE;
    const bool              isWon       = run.tournamentWinner == run.userTeam;
    const int first  = isDrawn ? run.teamsInTournament[0] : run.tournamentWinner >= 0 ? run.tournamentWinner : run.userTeam;
    const int second = isDrawn ? run.teamsInTournament[1] : run.tournamentRunnerUp;

    SetWords(m_TournamentHeading, run.name);
    SetWords(m_TournamentStatus, GetEndText(run));
    SetWords(m_ExitText, GetExitText(run));
    SetWords(m_TrophyName, cup.trophyName);
    SetWords(m_TrophyInfo, cup.trophyInfo);
    m_Trophy.Get()->SetSprite(GameDataReader::GetTrophySprite(cup.ID));
    // Both halves get the same backdrop, so the split shows one team's colours only.
    m_Split.Get()->SetColors(GetTeamBackdrop(first), GetTeamBackdrop(first));
    m_WinnerFlag.Get()->Show(first);
    // A negative number means that there is no runner-up to show.
    SetShown(m_RunnerUp, second >= 0);
    m_RunnerUpFlag.Get()->Show(second);
    SetWords(m_RunnerUpTitle, isDrawn ? "" : "RUNNERS-UP");
    SetShown(m_Celebration, isWon);
    if (isWon)
        SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_StadiumFireworkTournamentWin);
    m_Prize = tournaments.ClaimPrize(cup.ID);
}

void TournamentResult::OnRevealAnimationFinish()
{
    // The exchange empties m_Prize as it hands the items over, so a second reveal does not show
    // them again.
    if (!m_Prize.empty())
        Orvel::UI::PopupBuilder::ShowRewardsPopup("REWARDS", std::exchange(m_Prize, {}), "CLAIM", false, false);
}

void TournamentResult::OnNext()
{
    // AskToLeave can warn that leaving gives up the last chance for a rematch.
    if (GetCanRematch(GetShownRun()))
        return TournamentStateManager::Instance()->AskToLeave();
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}
