/*
 * Lets one partner pick two teams and a difficulty within a time limit. Open fills the pickers and
 * starts the countdown, OnFrame runs it down, and OnNext closes the panel and calls onChosen,
 * whether the button or the clock triggered it. Listeners then read the picks through the getters.
 */
#include "online/four/CoopTeamChoice.h"

#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "online/session/MLManager.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/teams/PlayerPreview.h"
#include "setup/teams/TeamPicker.h"
#include "ui/LeaningSplit.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(CoopTeamChoice)
{
    FIELD(m_UserSide);
    FIELD(m_OpponentSide);
    FIELD(m_Difficulty);
    FIELD(m_Captains);
    FIELD(m_Split);
    FIELD(m_Partners);
    FIELD(m_TimerText);
    METHOD(OnNext);
}

namespace
{
constexpr float SecondsToChoose = 30;
constexpr float SecondsShown    = 25;
}

void CoopTeamChoice::Open(const std::string& player, const std::string& partner)
{
    std::vector<int> teams;
    for (const TeamInfo& team : GameManager::Instance()->GetTeams())
        if (team.m_TeamType == Defines::TeamType::International)
            teams.push_back(team.m_TeamID);

    GetGameObject().SetActive(true);
    TeamPicker& user      = *m_UserSide.Get();
    TeamPicker& opponent  = *m_OpponentSide.Get();
    // Each picker can ask for the team held by the other, so the two sides know what is taken.
    user.getTakenTeam     = [&opponent] { return opponent.GetTeam(); };
    opponent.getTakenTeam = [&user] { return user.GetTeam(); };
    user.SetTeams(teams, 0);
    // The user starts at index 0, so the random index begins at 1 to give the computer a different
    // team.
    opponent.SetTeams(teams, Random::Other().Int(1, static_cast<int>(teams.size())));
    user.onChanged.AddOnce(this, &CoopTeamChoice::OnTeamsChanged);
    opponent.onChanged.AddOnce(this, &CoopTeamChoice::OnTeamsChanged);
    // The listeners were added after SetTeams, so the captains and colors of the starting teams
    // are drawn by hand here.
    OnTeamsChanged();

    m_Partners.Get()->SetPlainText(fmt::format("{} & {}", Utf8::ToUpper(player), Utf8::ToUpper(partner)));
    m_Difficulty.Get()->SetChosen(static_cast<int>(GameDifficulty::MEDIUM));
    m_SecondsLeft = SecondsToChoose;
}

void CoopTeamChoice::Close()
{
    // A negative time makes OnFrame return early, so a closed panel can't run out and report a
    // choice.
    m_SecondsLeft = -1;
    GetGameObject().SetActive(false);
}

int CoopTeamChoice::GetUserTeam() const
{
    return m_UserSide.Get()->GetTeam();
}

int CoopTeamChoice::GetOpponentTeam() const
{
    return m_OpponentSide.Get()->GetTeam();
}

GameDifficulty CoopTeamChoice::GetDifficulty() const
{
    // The options of the row must stand in the order of the GameDifficulty values, since the index
    // is cast directly.
    return static_cast<GameDifficulty>(m_Difficulty.Get()->GetChosen());
}

void CoopTeamChoice::OnTeamsChanged()
{
    m_Captains.Get()->Show(0, GetUserTeam());
    m_Captains.Get()->Show(1, GetOpponentTeam());
    m_Split.Get()->SetColors(GetTeamBackdrop(GetUserTeam()), GetTeamBackdrop(GetOpponentTeam()));
}

void CoopTeamChoice::OnFrame()
{
    if (m_SecondsLeft < 0)
        return;
    m_SecondsLeft -= MLManager::Instance().GetRealSeconds();
    // The clock stays blank for the first five of the 30 seconds. After that it rounds up: 24.3
    // seconds left reads as 25.
    SetWords(m_TimerText, m_SecondsLeft < SecondsShown ? fmt::format("{:.0f}", std::max(std::ceil(m_SecondsLeft), 0.0f)) : "");
    if (m_SecondsLeft < 0)
        OnNext();
}

void CoopTeamChoice::OnNext()
{
    // Closing first stops the countdown before the listeners run. The pickers keep their teams
    // while hidden, so the getters still work.
    Close();
    onChosen.Call();
}
