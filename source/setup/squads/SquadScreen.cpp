/*
 * Lets the player edit an eleven directly in the draft of MenuController; the two derived screens
 * differ only in the side they return from GetIsUser. A tap sets m_WaitingRow or m_WaitingPlace,
 * and FinishSwap acts as soon as both are set, then clears them and draws both lists again.
 * Confirm guards the ways to the other side, to the settings and to the match. In a shared setup,
 * changes and the confirmation are passed on to SharedSetup instead of starting the match here.
 */
#include "setup/squads/SquadScreen.h"

#include "core/defines/MatchDefines.h"
#include "core/defines/PlayerDefines.h"
#include "data/tables/PlayerDetails.h"
#include "engine/Object.h"
#include "engine/WhileAlive.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/options/SetupEvents.h"
#include "setup/options/UIMatchSettings.h"
#include "setup/squads/Lineup.h"
#include "setup/squads/TourSelectTeamItem.h"
#include "setup/teams/MatchDraft.h"
#include "setup/teams/MenuController.h"
#include "setup/teams/SharedSetup.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(SquadScreen)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TeamIcon);
    FIELD(m_PlayingXI);
    FIELD(m_ElevenSample);
    FIELD(m_SquadSample);
    FIELD(m_Filter);
    FIELD(m_AutoSelect);
    FIELD(m_Buttons);
    FIELD(m_Final11TeamMsg);
    FIELD(m_HowTo);
    FIELD(m_ButtonNext);
    FIELD(m_Done);
    METHOD(OnAutoSelectSquad);
    METHOD(OnOtherSide);
    METHOD(OnNextButtonClick);
}

REFLECT(UISquadSelection)
{
    Base<SquadScreen>();
}

REFLECT(UIAISquadSelection)
{
    Base<SquadScreen>();
}

namespace
{
struct SquadFilter
{
    const char*             label;
    Defines::PlayerCategory category;  // none: all

    bool operator()(const PlayerDetails& player) const
    {
        return category == Defines::PlayerCategory::kNone || player.PlayerCategory == category;
    }
};
// The index of the chosen option in the drop-down is also the index in this table. ShowFilter
// builds the options from it in the same order, so a new filter needs just a new entry.
constexpr SquadFilter SquadFilters[] = { { "ALL", Defines::PlayerCategory::kNone },
                                         { "BATTER", Defines::PlayerCategory::kBatsman },
                                         { "BOWLERS", Defines::PlayerCategory::kBowler },
                                         { "WICKET-KEEPERS", Defines::PlayerCategory::kWK },
                                         { "ALL-ROUNDERS", Defines::PlayerCategory::kAllRounder } };

bool GetIsFixture()
{
    return GameManager::Instance()->GetGameMode() == Defines::GameMode::TOURNAMENT;
}

void BindSquadRow(TourSelectTeamItem& row, bool isTappable, Object& owner, std::function<void()> onTap)
{
    Button& button = *row.GetComponent<Button>();
    button.SetIsInteractable(isTappable);
    // Rows are used again whenever a list is redrawn. Without clearing, a tap would also run the
    // callbacks of earlier drawings, with their old rows and places.
    button.onClick.Clear();
    button.onClick.Add(owner, [&button, onTap = std::move(onTap)] {
        PointerWatch::Get().OnMeaningChanged(button);  // the next tap takes the choice back
        onTap();
    });
}
}

// Returns the draft's own lineup, not a copy, so a change on this screen is at once what the other
// screens and the start of the match see.
Lineup& SquadScreen::GetLineup() const
{
    MatchDraft& draft = MenuController::Instance()->GetDraft();
    return GetIsUser() ? draft.user : draft.opponent;
}

void SquadScreen::OnInitialize()
{
    m_Filter.Get()->onChanged.Add(*this, [this](int) { ShowSquad(); });

    // The automatic choice is hidden in a super over, where four players are picked.
    const bool isSuperOver = MenuController::Instance()->GetRules(GetIsUser()).isSuperOver;
    SetWords(m_PlayingXI, isSuperOver ? "PLAYING IV" : "PLAYING XI");
    SetShown(m_AutoSelect, !isSuperOver);
    const bool isShared = MenuController::GetShared();
    // On the last screen before the match, Next takes the place of Done and of the back button.
    // This is so in a tournament and in a shared setup; other matches return to their settings.
    const bool isLast   = GetIsFixture() || isShared;
    SetShown(m_Buttons, !isShared);
    // Also online, although the match goes on without it: Next confirms the player's own changes.
    SetShown(m_ButtonNext, isLast && GetMayChange());
    SetShown(m_Done, !isLast);
    backBtn.Get()->GetGameObject().SetActive(!isLast);
}

bool SquadScreen::GetMayChange() const
{
    // Without a shared setup, the player may edit both sides.
    const SharedSetup* shared = MenuController::GetShared();
    return !shared || shared->GetChoosesTeam(GetIsUser());
}

void SquadScreen::OnShow()
{
    m_TeamIcon.Get()->Show(GetLineup().team);
    Refresh();
    // Scrolls to the end of the squad, where the reserves are: the eleven beside it shows the others. Nobody is chosen yet, in the
    // computer's squad either: the first tap on its eleven would already swap two players.
    m_SquadSample.Get()->GetInParents<ScrollView>()->SetPosition({ 0, 1 });
    // Joins after the lists are filled, so the shared setup gets a screen that already shows its
    // lineup.
    if (SharedSetup* shared = MenuController::GetShared())
        shared->Join(*this);
}

void SquadScreen::Refresh()
{
    // The filter goes first: ShowSquad, which ClearSelection calls, reads the chosen option.
    // Setting new options also brings the filter back to ALL.
    ShowFilter();
    ClearSelection();
}

void SquadScreen::ShowFilter()
{
    std::vector<std::string> options;
    // The label carries the number of matching players, such as "BOWLERS [7]", counted over the
    // whole squad and not over the eleven.
    for (const SquadFilter& filter : SquadFilters)
        options.push_back(fmt::format("{} [{}]", filter.label, std::ranges::count_if(GetLineup().squad, filter)));
    m_Filter.Get()->SetOptions(std::move(options));
    m_Filter.Get()->SetChosen(0);
}

bool SquadScreen::GetShowsOverseas(int place) const
{
    // Outside a domestic league the number of overseas players has no limit, so no row is marked.
    return MenuController::Instance()->GetRules(GetIsUser()).isDomestic && GetIsOverseas(GetLineup().GetPlayer(place));
}

void SquadScreen::ShowEleven()
{
    const Lineup& lineup = GetLineup();
    int           row    = 0;
    for (TourSelectTeamItem* item : ShowSquadRows(*m_ElevenSample.Get(), lineup.eleven.size()))
    {
        const int place = lineup.eleven[static_cast<std::size_t>(row)];
        // An empty m_WaitingRow equals no row, so without a choice nothing is highlighted.
        item->SetDetails(lineup.GetPlayer(place), lineup.team, row,
                         { .number = row + 1, .isChosen = m_WaitingRow == row, .isOverseas = GetShowsOverseas(place) });
        // The guest star's row can't be tapped, which keeps him at place 0 and first in the
        // batting order.
        BindSquadRow(*item, !lineup.hasGuestStar || place != 0, *this, [this, row] { OnElevenRowTapped(row); });
        ++row;
    }
}

void SquadScreen::ShowSquad()
{
    const Lineup&    lineup = GetLineup();
    std::vector<int> places;
    for (int place = 0; place < std::ssize(lineup.squad); ++place)
        if (SquadFilters[m_Filter.Get()->GetChosen()](lineup.GetPlayer(place)))
            places.push_back(place);

    int row = 0;
    for (TourSelectTeamItem* item : ShowSquadRows(*m_SquadSample.Get(), places.size()))
    {
        // The row counts the filtered list, the place the whole squad. With a filter on, row 0 may
        // be place 6, so the tap has to carry the place.
        const int place = places[static_cast<std::size_t>(row)];
        item->SetDetails(lineup.GetPlayer(place), lineup.team, row++,
                         { .isChosen   = m_WaitingPlace == place,
                           .isInEleven = std::ranges::count(lineup.eleven, place) > 0,
                           .isOverseas = GetShowsOverseas(place) });
        const bool isGuestStar = lineup.hasGuestStar && place == 0;
        // The player who waits in the eleven can't be tapped here, since he would only change
        // places with himself.
        const bool isWaiting   = m_WaitingRow && lineup.eleven[static_cast<std::size_t>(*m_WaitingRow)] == place;
        BindSquadRow(*item, !isGuestStar && !isWaiting, *this, [this, place] { OnSquadRowTapped(place); });
    }
}

void SquadScreen::OnElevenRowTapped(int row)
{
    // Tapping two players of the eleven swaps them, so the second one is also found in the squad.
    if (m_WaitingRow)
        m_WaitingPlace = GetLineup().eleven[static_cast<std::size_t>(row)];
    else
        m_WaitingRow = row;
    FinishSwap();
}

void SquadScreen::OnSquadRowTapped(int place)
{
    // A second tap on the same player takes the choice back; a tap on another one moves it to him.
    m_WaitingPlace = m_WaitingPlace == place ? std::nullopt : std::optional(place);
    FinishSwap();
}

void SquadScreen::FinishSwap()
{
    if (m_WaitingRow && m_WaitingPlace)
    {
        // The order of the two taps doesn't matter, because a row and a place are needed whichever
        // came first. ClearSelection must follow, or the next tap would find the old pair and swap
        // again.
        PutInEleven(GetLineup(), *m_WaitingRow, *m_WaitingPlace);
        if (SharedSetup* shared = MenuController::GetShared())
            shared->OnChanged();
        return ClearSelection();
    }
    ShowEleven();
    ShowSquad();
}

void SquadScreen::ClearSelection()
{
    // Also removes the message of a broken rule, which may no longer be true after a change.
    m_WaitingRow = m_WaitingPlace = std::nullopt;
    SetWords(m_Final11TeamMsg, "");
    SetShown(m_HowTo, GetMayChange());
    ShowEleven();
    ShowSquad();
}

bool SquadScreen::Confirm()
{
    // Checks this side only; MenuController::ConfirmElevens checks both before a match starts. The
    // message and the hint take turns, so one of them is visible after the call.
    const std::optional<std::string> broken = FindBrokenRule(GetLineup(), MenuController::Instance()->GetRules(GetIsUser()));
    SetWords(m_Final11TeamMsg, broken.value_or(""));
    SetShown(m_HowTo, !broken);
    return !broken;
}

void SquadScreen::OnAutoSelectSquad()
{
    const auto pick = [this] {
        MenuController& setup = *MenuController::Instance();
        // Choosing for the opponent leaves the flag as it is, and a later change by hand doesn't
        // reset it.
        setup.GetDraft().isAutoSelected |= GetIsUser();
        PickDefaultEleven(GetLineup(), setup.GetRules(GetIsUser()));  // the usual eleven, not that of the last match
        ClearSelection();
    };
    // The answer may come when this screen is gone, so the callback is tied to its life.
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("AUTO SELECT")
        .SetDescription("ARE YOU SURE, CURRENT SELECTED SQUAD WILL BE OVERRIDDEN?")
        .SetButton("YES", WhileAlive(*this, pick))
        .SetSafeButton("NO")
        .Show();
}

void SquadScreen::OnOtherSide()
{
    // A side with a broken rule can't be left, so the player sees the message beside the eleven it
    // is about.
    if (!Confirm())
        return;
    if (GetIsUser())
        GetStateMachine()->SwitchState<UIAISquadSelection>();
    else
        GetStateMachine()->SwitchState<UISquadSelection>();
}

void SquadScreen::OnNextButtonClick()
{
    MenuController& setup = *MenuController::Instance();
    if (SharedSetup* shared = MenuController::GetShared())
    {
        // With the player's own cards, only the batting order can change here.
        const Lineup& lineup = GetLineup();
        // If the eleven is the whole squad, there is no reserve to bring in, and a broken rule
        // could not be mended here. The check is therefore skipped, and the eleven is confirmed in
        // its present order.
        return lineup.eleven.size() == lineup.squad.size() || Confirm() ? shared->OnConfirmed() : void();
    }
    // Confirm shows a fault of this side on the screen itself. ConfirmElevens then finds one of
    // the other side, which the player may not have opened.
    if (!Confirm() || !setup.ConfirmElevens())
        return;
    setup.StartMatch();
    SetupEvents::ReportMatchStart(setup.GetDraft(), 0);
}

void SquadScreen::OnClickBack()
{
    // The back key can arrive although the button is hidden, so the cases without a way back are
    // handled here again.
    if (MenuController::GetShared())
        return;
    if (GetIsFixture())
        return Machine::Get().ShowToast("GOING TO PREVIOUS SCREEN NOT ALLOWED");
    if (Confirm())
        GetStateMachine()->SwitchState<UIMatchSettings>();
}
