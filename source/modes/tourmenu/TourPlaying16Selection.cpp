#include "modes/tourmenu/TourPlaying16Selection.h"

#include "core/events/Toasts.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "modes/tourmenu/ArdentiaNews.h"
#include "modes/tours/TourManager.h"
#include "modes/tours/TourPlan.h"
#include "setup/squads/TourSelectTeamItem.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(TourPlaying16Selection)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HeaderText);
    FIELD(m_InfoText);
    FIELD(m_PlayerCount);
    FIELD(m_AllSample);
    FIELD(m_SquadSample);
    FIELD(m_ProcessPanel);
    FIELD(m_AutoSelectButton);
    FIELD(m_NextButton);
    METHOD(OnClickAutoSelect);
    METHOD(OnNext);
}

namespace
{
constexpr std::size_t SquadSize = 16;

bool GetBowls(const PlayerDetails& player)
{
    return player.BowlingType != Defines::BowlerType::kNone;
}

void BindTourRow(TourSelectTeamItem& row, Object& owner, std::function<void()> onTap)
{
    Button& button = *row.GetComponent<Button>();
    button.onClick.Clear();
    button.onClick.Add(owner, [&button, onTap = std::move(onTap)] {
        // The row may now show the next player, whom a double tap would remove too.
        PointerWatch::Get().OnMeaningChanged(button);
        onTap();
    });
}
}

void TourPlaying16Selection::OnShow()
{
    const SeriesSequence format = GetCurrentMatchFormate();
    GameManager::Instance()->SetMatchType(format == SeriesSequence::Test ? Defines::MatchType::TEST_MATCH
                                                                         : Defines::MatchType::NORMAL);
    m_TeamData = GameDataReader::Instance().LoadPlayerDetails(TourManager::Instance().GetTour().userTeam, false);
    if (std::exchange(m_Format, format) != format)
        m_Final16.clear();
    SetShown(m_ProcessPanel, false);
    SetWords(m_HeaderText, fmt::format("SELECT {} SQUAD", GetLabel(format)));
    SetWords(m_InfoText, fmt::format("CHOOSE YOUR SQUAD OF 16 FOR {}", GetLabel(format)));
    Refresh();
    BeginKeys();
}

// Keys and gamepads begin on what leads on: Next refuses a squad that isn't complete.
void TourPlaying16Selection::BeginKeys()
{
    Ui::Get().focus.Offer(m_Final16.size() < SquadSize ? m_AutoSelectButton.Get() : m_NextButton.Get());
}

void TourPlaying16Selection::Refresh()
{
    // Both lists show the ratings that the elevens before a match show too.
    const int team = TourManager::Instance().GetTour().userTeam;
    int       row  = 0;
    for (TourSelectTeamItem* item : ShowSquadRows(*m_AllSample.Get(), m_TeamData.size()))
    {
        const PlayerDetails& player = m_TeamData[static_cast<std::size_t>(row)];
        item->SetDetails(player, team, row++,
                         { .isInEleven = std::ranges::count(m_Final16, player.ID, &PlayerDetails::ID) > 0 });
        BindTourRow(*item, *this, [this, &player] { OnPlayerTapped(player); });
    }
    row = 0;
    for (TourSelectTeamItem* item : ShowSquadRows(*m_SquadSample.Get(), m_Final16.size()))
    {
        const auto place = static_cast<std::size_t>(row);
        item->SetDetails(m_Final16[place], team, row, { .number = row + 1 });
        ++row;
        BindTourRow(*item, *this, [this, place] { OnSquadRowTapped(place); });
    }
    SetWords(m_PlayerCount, fmt::format("{}/{}", m_Final16.size(), SquadSize));
}

void TourPlaying16Selection::OnPlayerTapped(const PlayerDetails& player)
{
    if (m_Final16.size() >= SquadSize)
        return Toasts::Raise("PLAYERS ARE SELECTED");
    if (std::ranges::count(m_Final16, player.ID, &PlayerDetails::ID) == 0)
        m_Final16.push_back(player);
    Refresh();
}

void TourPlaying16Selection::OnSquadRowTapped(std::size_t row)
{
    m_Final16.erase(m_Final16.begin() + static_cast<std::ptrdiff_t>(row));
    Refresh();
}

void TourPlaying16Selection::OnClickAutoSelect()
{
    if (m_Final16.size() == SquadSize || m_ProcessPanel.Get()->GetIsActive())
        return;
    m_Final16.clear();
    Refresh();
    SetShown(m_ProcessPanel, true);
    StartRoutine(SelectBest());
}

Routine TourPlaying16Selection::SelectBest()
{
    constexpr int PlayerDetails::* Positions[]    = { &PlayerDetails::TestBattingPosition, &PlayerDetails::ODIBattingPosition,
                                                      &PlayerDetails::T20BattingPosition };
    constexpr float                SecondsToThink = 1.2f, SecondsPerRow = 0.05f, SecondsToSee = 0.2f;

    std::vector<PlayerDetails> best = m_TeamData;
    std::ranges::stable_sort(best, {}, Positions[static_cast<int>(m_Format)]);
    best.resize(std::min(best.size(), SquadSize));
    co_await RealSeconds(SecondsToThink);
    for (std::size_t count = 1; count <= best.size(); ++count)
    {
        m_Final16.assign(best.begin(), best.begin() + static_cast<std::ptrdiff_t>(count));
        Refresh();
        co_await RealSeconds(SecondsPerRow);
    }
    co_await RealSeconds(SecondsToSee);
    SetShown(m_ProcessPanel, false);
    BeginKeys();
}

void TourPlaying16Selection::OnNext()
{
    constexpr int FewestBowlers = 5;
    if (m_Final16.size() < SquadSize)
        return Toasts::Raise("PLEASE SELECT 16 PLAYERS FOR SQUAD");
    if (std::ranges::count_if(m_Final16, GetBowls) < FewestBowlers)
        return Toasts::Raise("SELECT AT LEAST 5 BOWLERS");
    if (std::ranges::count(m_Final16, 0, &PlayerDetails::KeepingSkill) == std::ssize(m_Final16))
        return Toasts::Raise("SELECT AT LEAST ONE WICKET-KEEPER");

    // The choice stays here too: a player who comes back from the news may only want to change one name.
    TourManager::Instance().GetTour().Get(m_Format).squad = m_Final16;
    GetStateMachine()->SwitchState<ArdentiaNews>();
}
