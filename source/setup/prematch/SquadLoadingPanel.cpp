/*
 * Fills two columns of player rows, writes who won the toss and how long the match is, and then
 * lets the player go on. OnShow sets the texts and gets flat rows from FillLineupRows, which
 * AnimateRows opens one pair after the other. The Next button starts hidden: in single player the
 * end of the animation shows it, otherwise a timer does. Its visibility is also the state that
 * GetIsShownWhole reports, so there is no separate flag to keep in step.
 */
#include "setup/prematch/SquadLoadingPanel.h"

#include "core/defines/GameEntryPrefs.h"
#include "data/tables/PlayerDetails.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Control.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/squads/TourSelectTeamItem.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(SquadLoadingPanel)
{
    Base<OpeningScreen>();
    FIELD(m_UserSample);
    FIELD(m_OpponentSample);
    FIELD(m_TossInfo);
    FIELD(m_OverText);
    FIELD(m_Lineups);
    FIELD(m_NextButton);
    FIELD(m_FullViewBtn);
    METHOD(ActivateNextButton);
    METHOD(ShowFullViewOfStadium);
}

namespace
{
constexpr std::size_t SuperOverRows = 4;

// The rows start folded, and the animation opens them.
std::vector<TourSelectTeamItem*> FillLineupRows(GameObject& sample, const std::vector<PlayerDetails>& eleven, int team,
                                                bool isSuperOver)
{
    // The lowest priority marks the captain, and the first of equals wins: priorities 3, 1, 2 give
    // row 1. An empty eleven gives 0 without reading a player.
    const auto captain = std::ranges::min_element(eleven, {}, &PlayerDetails::CaptainPriority) - eleven.begin();
    const std::vector<TourSelectTeamItem*> rows =
        ShowSquadRows(sample, isSuperOver ? std::min(SuperOverRows, eleven.size()) : eleven.size());
    // Each row reads the player at the same index, so there must not be more rows than players;
    // hence the std::min above.
    for (int row = 0; row < std::ssize(rows); ++row)
    {
        const auto index = static_cast<std::size_t>(row);
        rows[index]->SetDetails(eleven[index], team, row, { .number = row + 1, .isCaptain = !isSuperOver && row == captain });
        // Height 0 folds the row; AnimateRows takes it to 1.
        rows[index]->GetTransform().SetLocalScale({ 1, 0, 1 });
    }
    return rows;
}

std::string DescribeTossWinner(const GameManager& game)
{
    const bool        isWon  = GetHasUserWonToss(game.GetMatchEntry().tossResult);
    const Language&   words  = Language::Get();
    const std::string winner = GetTeamTitle(isWon ? game.GetMatchEntry().userTeam : game.GetMatchEntry().opponentTeam);
    // Whether the winner bats, not the user. If the user lost and doesn't bat first, false ==
    // false gives true: the opponent chose to bat.
    const bool        bats   = GetDoesUserBatFirst(game.GetMatchEntry().tossResult) == isWon;
    return words.TranslateWords(winner) + " " +
           words.TranslateWords(bats ? "WON THE TOSS AND CHOSE TO BAT" : "WON THE TOSS AND CHOSE TO BOWL");
}
}

// Without a decided toss there would be no sentence for DescribeTossWinner to write.
bool SquadLoadingPanel::GetIsDue() const
{
    return GetIsTossDecided(GameManager::Instance()->GetMatchEntry().tossResult);
}

void SquadLoadingPanel::OnShow()
{
    OpeningScreen::OnShow();
    const GameManager&        game        = *GameManager::Instance();
    const GamePlayController& play        = *GamePlayController::Instance();
    const MatchSetup          match       = play.GetMode().GetSetup(play.GetTerms());
    const bool                isSuperOver = match.laws.isSuperOver;
    const bool                wasTossed   = !play.GetIsResumed() && play.GetMode().GetFeatures().hasToss;

    SetWords(m_TossInfo, DescribeTossWinner(game));
    const MatchInfo* const resumed = play.GetIsResumed() ? play.GetMatchInfo() : nullptr;
    // The first condition that holds decides, so a super over hides the other labels. With 5 overs
    // and no special case the text is "5 OVERS MATCH".
    SetWords(m_OverText, isSuperOver                                 ? "SUPER OVER MATCH"
                         : resumed && resumed->isSuperOverInProgress ? "SUPER OVER"
                         : match.laws.isTest                         ? "TEST MATCH"  // its overs are those of one day
                                                                     : fmt::format("{} OVERS MATCH", match.laws.overs));
    if (wasTossed && !isSuperOver)  // otherwise the sides were already introduced
        CommentaryManager::Instance().PlayCommentaryWithFIleName("comm_playing11respteams");
    SetShown(m_Lineups, true);
    SetShown(m_NextButton, false);
    m_FullViewBtn.Get()->GetGameObject().SetActive(!match.laws.isOnline);
    m_FullViewBtn.Get()->SetIsInteractable(false);  // or A would press it in place of Next
    // The rows go in by value, so the routine keeps its own lists after OnShow has returned.
    StartRoutine(
        AnimateRows(FillLineupRows(*m_UserSample.Get(), match.userPlayerDetails, match.userTeam, isSuperOver),
                    FillLineupRows(*m_OpponentSample.Get(), match.opponentPlayerDetails, match.opponentTeam, isSuperOver)));

    // Online, who lost the toss hasn't thought about its outcome yet, and gets time to read.
    constexpr float SecondsToRead = 6;
    // Whoever won the toss gets a delay of 0 and doesn't wait for the rows; the loser gets 6
    // seconds.
    if (!game.IsSinglePlayer())
        CallLater(&SquadLoadingPanel::ActivateNextButton,
                  GetHasUserWonToss(game.GetMatchEntry().tossResult) ? 0 : SecondsToRead);
}

// Opens the rows of both sides in pairs, waiting 0.1 s before and 0.05 s during each: 11 rows take
// about 1.65 s, 4 take 0.6 s.
Routine SquadLoadingPanel::AnimateRows(std::vector<TourSelectTeamItem*> user, std::vector<TourSelectTeamItem*> opponent)
{
    constexpr float SecondsBetweenRows = 0.1f, OpeningSeconds = 0.05f;
    for (std::size_t row = 0; row < std::max(user.size(), opponent.size()); ++row)
    {
        co_await RealSeconds(SecondsBetweenRows);
        for (const std::vector<TourSelectTeamItem*>* side : { &user, &opponent })
            if (row < side->size())
                Tweens::Get().Start({ (*side)[row]->GetTransform(), &Transform::GetLocalScale, &Transform::SetLocalScale,
                                      Vector3(1), OpeningSeconds });
        co_await RealSeconds(OpeningSeconds);
    }
    if (GameManager::Instance()->IsSinglePlayer())
        ActivateNextButton();
}

// Undoes the lock that OnShow put on the full view button, now that Next is there to be pressed.
void SquadLoadingPanel::ActivateNextButton()
{
    m_FullViewBtn.Get()->SetIsInteractable(true);
    SetShown(m_NextButton, true);
}

bool SquadLoadingPanel::GetIsShownWhole() const
{
    return m_NextButton.Get()->GetIsActive();
}

void SquadLoadingPanel::ShowFullViewOfStadium()
{
    SetShown(m_Lineups, false);
}
