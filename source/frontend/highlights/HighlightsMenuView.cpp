/*
 * Lists saved highlights as cells cloned from a template, and lets the player play, share or
 * delete each after a question. RefreshList destroys the cells and builds them again from
 * ListHighlights, on each show, on a change of the filter and after a deletion. The buttons keep
 * only the number of a match, with which the highlights are loaded, shared or deleted once the
 * player has agreed.
 */
#include "frontend/highlights/HighlightsMenuView.h"

#include "core/events/Toasts.h"
#include "core/util/Dates.h"
#include "core/util/Terms.h"
#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "engine/ui/text/Utf8.h"
#include "online/friends/SharedHighlights.h"
#include "presentation/replays/HighlightsManager.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/downloads/DLCFileManager.h"
#include "user/downloads/DLCPopView.h"
#include "user/manager/GameManager.h"

#include <chrono>
#include <fmt/format.h>

REFLECT(HighlightsMenuView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(cellTemplate);
    FIELD(statusGo);
    FIELD(friendsFilter);
}

namespace
{
// As on a clock: 9:05
std::string DescribeMoment(std::int64_t ticks)
{
    using namespace std::chrono;
    // No time zone is applied, so the clock reads just what the ticks say.
    const sys_seconds    moment{ seconds(Utility::ConvertDatetimeToTimestamp(ticks)) };
    const year_month_day date(floor<days>(moment));
    const hh_mm_ss       time(moment - floor<days>(moment));
    return fmt::format("{}/{}/{}   {}:{:02}", unsigned(date.day()), unsigned(date.month()), int(date.year()),
                       time.hours().count(), time.minutes().count());
}

// The result is saved in English. The language tables have its sentence without the winner's name.
std::string TranslateResult(const std::string& result, const std::optional<TeamInfo>& own,
                            const std::optional<TeamInfo>& opponent)
{
    // Names are compared in capitals, as the result is saved. For a team called India, "INDIA WON
    // BY 5 RUNS" becomes "{} WON BY 5 RUNS", and the team's title fills the gap. Results that
    // begin with neither team are translated whole.
    for (const std::optional<TeamInfo>& team : { own, opponent })
        if (const std::string name = team ? Utf8::ToUpper(team->m_DisplayName) : ""; team && result.starts_with(name + " WON"))
            return WithNames("{}" + result.substr(name.size()), { GetTeamTitle(*team) });
    return Language::Get().TranslateWords(result);
}

// For an unknown team, the crest stays as it is in the template.
void ShowTeam(const GameObject& crest, const std::optional<TeamInfo>& team)
{
    if (team)
        ShowCrest(crest.Get<Crest>(), *team);
}

void PlayHighlights(int number)
{
    // Loaded first, because only the highlights tell which stadium they need.
    std::optional<HighlightsData> highlights = LoadHighlights(number);
    if (!highlights)
        return Toasts::Raise("These highlights can't be played.");

    using Orvel::UI::DLCPopView;
    const auto stadium = static_cast<StadiumTags>(highlights->gameEntryPrefs.matchSettings->stadium);
    // A stadium that has to be downloaded and isn't there yet leads to the download popup instead
    // of the replay.
    if (GameManager::Instance()->isStadiumDlcBased(stadium) && !DLCFileManager::Instance().IsStadiumDownloaded(stadium))
        return ResuableUIContainer::Show<DLCPopView>()->UpdateView(DLCPopView::popupType::Highlights, { stadium });
    HighlightsManager::RunHighlights(std::move(*highlights));
}

void AskToPlay(int number)
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("PLAY HIGHLIGHTS?")
        .SetDescription("DO YOU WANT TO VIEW HIGHLIGHTS OF THIS MATCH?")
        .SetButton("YES", [number] { PlayHighlights(number); })
        .SetButton("NO")
        .Show();
}

void AskToShare(int number)
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("SHARE HIGHLIGHTS?")
        .SetDescription("DO YOU WANT TO SHARE HIGHLIGHTS OF THIS MATCH?")
        .SetButton("YES", [number] { SharedHighlights::Share(number); })
        .SetButton("NO")
        .Show();
}
}

void HighlightsMenuView::OnInitialize()
{
    friendsFilter.Get()->onChanged.Add(this, &HighlightsMenuView::RefreshList);
}

void HighlightsMenuView::OnShow()
{
    // Each visit starts with the whole list. The refresh is called directly and doesn't count on
    // the filter to report a change; the focus comes last because it needs the new cells.
    friendsFilter.Get()->SetIsOn(false);
    RefreshList(false);
    FocusNewest();
}

// Otherwise keys and gamepads begin on the filter, or leave the screen after a match was deleted.
void HighlightsMenuView::FocusNewest()
{
    if (!m_Cells.empty())
        Ui::Get().focus.Offer(m_Cells.front().Get()->FindBelow("PlayButton")->Get<Button>());
}

void HighlightsMenuView::RefreshList(bool friendsOnly)
{
    // m_Cells is emptied before the new cells come, as AddCell takes the row's look from its size
    // and the status text depends on it being empty.
    for (const Handle<GameObject>& cell : std::exchange(m_Cells, {}))
        cell.Get()->Destroy();
    // A sender's name marks highlights that came from a friend.
    for (const HighlightsSummary& match : ListHighlights())
        if (!friendsOnly || !match.senderName.empty())
            AddCell(match);
    SetShown(statusGo, m_Cells.empty());
    statusGo.Get()->GetBelow<Text>(true)->SetText(friendsOnly ? "Friends can send you a link to their highlights."
                                                              : "Finish a match to see its highlights here.");
}

// Fills one row. Teams that aren't found leave their crest and abbreviation out, but the row still
// appears and can be played or deleted.
void HighlightsMenuView::AddCell(const HighlightsSummary& match)
{
    // The copy goes beside the template, under the same parent, and is switched on by itself, so
    // the template can stay hidden.
    GameObject& cell = cellTemplate.Get()->Clone(cellTemplate.Get()->GetParent());
    m_Cells.emplace_back(&cell);
    cell.SetActive(true);
    // The new cell is already counted: the first has size 1 and gets RowEven, the second RowOdd.
    cell.Get<Image>()->SetLook(m_Cells.size() % 2 == 0 ? "RowOdd" : "RowEven");
    // Legends matches look up their teams by the same kind of number in a table of their own.
    const std::optional<TeamInfo> own = match.isLegends ? FindLegendaryTeam(match.userTeam) : FindTeam(match.userTeam);
    const std::optional<TeamInfo> opponent =
        match.isLegends ? FindLegendaryTeam(match.opponentTeam) : FindTeam(match.opponentTeam);
    ShowTeam(*cell.FindBelow("UserTeamLogo"), own);
    ShowTeam(*cell.FindBelow("OpponentTeamLogo"), opponent);
    cell.FindBelow("ResultInfo")->Get<Text>()->SetPlainText(TranslateResult(match.resultForUI, own, opponent));
    cell.FindBelow("DateInfo")
        ->Get<Text>()
        ->SetPlainText(fmt::format("{} – {}   {}", own ? own->m_Abbreviation : "", opponent ? opponent->m_Abbreviation : "",
                                   DescribeMoment(match.localTicks)));
    GameObject& sender = *cell.FindBelow("SenderName");
    sender.SetActive(!match.senderName.empty());
    sender.GetBelow<Text>(true)->SetPlainText(match.senderName);

    // Copied, because match belongs to a list that is gone once RefreshList ends, long before a
    // button is pressed.
    const int number = match.number;
    cell.FindBelow("PlayButton")->Get<Button>()->onClick.Add(*this, [number] { AskToPlay(number); });
    cell.FindBelow("ShareButton")->Get<Button>()->onClick.Add(*this, [number] { AskToShare(number); });
    cell.FindBelow("DeleteButton")->Get<Button>()->onClick.Add(*this, [this, number] { AskToDelete(number); });
}

void HighlightsMenuView::AskToDelete(int number)
{
    // The popup may be answered after this screen is gone, hence the handle instead of a bare
    // pointer. The highlights are deleted in either case; only the refresh needs the screen. It
    // keeps the filter as the player set it, and then moves the focus, since the cell with the
    // pressed button has been destroyed.
    const auto remove = [view = Handle<HighlightsMenuView>(this), number] {
        DeleteHighlights(number);
        if (!view)
            return;
        view.Get()->RefreshList(view.Get()->friendsFilter.Get()->GetIsOn());
        view.Get()->FocusNewest();
    };
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("DELETE HIGHLIGHT?")
        .SetDescription("ARE YOU SURE YOU WANT TO DELETE HIGHLIGHTS OF THIS MATCH?")
        .SetButton("YES", remove)
        .SetSafeButton("NO")
        .Show();
}
