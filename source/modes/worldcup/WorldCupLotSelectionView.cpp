#include "modes/worldcup/WorldCupLotSelectionView.h"

#include "core/logging/LoggerUtil.h"
#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/worldcup/SquadRules.h"
#include "modes/worldcup/WorldCupSquadLotCell.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/commentary/DefineSoundFile.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(WorldCupLotSelectionView)
{
    FIELD(m_Team);
    FIELD(m_TeamName);
    FIELD(m_DecorativeSection);
    FIELD(m_UserInfo);
    FIELD(m_Count);
    FIELD(m_Cells);
    FIELD(m_SampleCell);
    FIELD(m_Names);
    FIELD(m_SampleName);
    FIELD(m_Recommended);
    FIELD(m_NextButton);
    METHOD(OnNextPressed);
    METHOD(SelectRecomendedPlayers);
}

namespace
{
constexpr std::string_view SquadInfo = "MINIMUM 5 BOWLERS AND 1 WICKET KEEPER";
}

void WorldCupLotSelectionView::Initialize(int team, std::function<void()> onComplete)
{
    m_OnComplete    = std::move(onComplete);
    m_PlayerDetails = GetSquadCandidates(team);
    m_Team.Get()->Show(team);
    if (const TeamInfo* info = GameManager::Instance()->GetTeamInfo(team))
    {
        m_DecorativeSection.Get()->SetColor(info->GetTeamColor());
        m_TeamName.Get()->SetColor(info->JerseyTextRGB());
    }
    for (const PlayerDetails& player : m_PlayerDetails)
    {
        GameObject& cell = m_SampleCell.Get()->Clone(m_Cells.Get());
        cell.SetName(fmt::format("Player{}", m_CellsOfPlayers.size() + 1));
        cell.SetActive(true);
        m_CellsOfPlayers.emplace_back(cell.Get<WorldCupSquadLotCell>());
        m_CellsOfPlayers.back().Get()->Initialize(player, team);
        m_CellsOfPlayers.back().Get()->onPressed.Add(this, &WorldCupLotSelectionView::OnCellPressed);
    }
    ShowSelection();
    GetGameObject().SetActive(false);
}

void WorldCupLotSelectionView::OnEnable()
{
    BeginKeys();
}

// Keys and gamepads begin on what leads on: Next refuses an empty squad.
void WorldCupLotSelectionView::BeginKeys()
{
    Ui::Get().focus.Offer(m_SelectedPlayers.empty() ? m_Recommended.Get() : m_NextButton.Get());
}

void WorldCupLotSelectionView::SelectRecomendedPlayers()
{
    m_SelectedPlayers = GetRecommendedSquad(m_PlayerDetails);
    ShowSelection();
    if (GetIsActiveAndEnabled())
        BeginKeys();
}

// A squad of fifteen is full: players can only be removed. A tap on another one says so, or it would seem to be lost.
void WorldCupLotSelectionView::OnCellPressed(int player)
{
    const bool isLeftOut = std::erase(m_SelectedPlayers, player) > 0;
    if (!isLeftOut)
    {
        if (std::ssize(m_SelectedPlayers) >= SquadSize)
            return SetUserInfo("THE SQUAD IS FULL. LEAVE SOMEBODY OUT FIRST.");
        m_SelectedPlayers.push_back(player);
    }
    LoggerUtil::Log(fmt::format("Player {} was {}", player, isLeftOut ? "unselected" : "selected"));
    ShowSelection();
}

void WorldCupLotSelectionView::ShowSelection()
{
    SetWords(m_UserInfo, SquadInfo);  // an old error message may no longer be true
    for (const Handle<WorldCupSquadLotCell>& cell : m_CellsOfPlayers)
        cell.Get()->ShowSelected(std::ranges::count(m_SelectedPlayers, cell.Get()->GetPlayer()) > 0);
    SetWords(m_Count, fmt::format("{} / {}", m_SelectedPlayers.size(), SquadSize));

    for (GameObject* row : m_Names.Get()->GetChildren())
        if (row != m_SampleName.Get())
            row->Destroy();
    for (std::size_t i = 0; i < m_SelectedPlayers.size(); ++i)
    {
        GameObject& row = m_SampleName.Get()->Clone(m_Names.Get());
        row.SetActive(true);
        row.Get<Image>()->SetLook(i % 2 == 0 ? "RowEven" : "RowOdd");
        row.GetBelow<Text>(true)->SetPlainText(
            std::ranges::find(m_PlayerDetails, m_SelectedPlayers[i], &PlayerDetails::ID)->Name);
    }
}

// Shakes the line, so that the player notices it.
void WorldCupLotSelectionView::SetUserInfo(const std::string& words)
{
    constexpr float Seconds = 0.25f, Strength = 0.25f;

    SetWords(m_UserInfo, words);
    Transform& line = m_UserInfo.Get()->GetTransform();
    Tweens::Get().Start(
        [] { return 1.0f; }, 0.0f, Seconds,
        [&line](float left) { line.SetLocalScale(Vector3(1 + Strength * left * std::abs(std::sin(left * 15)))); },
        { .target = m_UserInfo.Get() });
}

void WorldCupLotSelectionView::OnNextPressed()
{
    if (const std::string reason = VerifySelection(m_PlayerDetails, m_SelectedPlayers); !reason.empty())
        return SetUserInfo(reason);
    if (TournamentPrefs* run = Tournaments::Instance().GetRun())
    {
        run->worldCupProbables = m_SelectedPlayers;
        Tournaments::Instance().Save(GameManager::Instance()->GetMatchKind().tournamentType);
    }
    // Completes only once, however often the button is pressed.
    const std::function<void()> onComplete = std::exchange(m_OnComplete, nullptr);
    if (!onComplete)
        return;
    onComplete();
    CommentaryManager::Instance().PlayCommentaryWithCommonFolder(DefineSoundFile::GlobeSound2019WC);
}
