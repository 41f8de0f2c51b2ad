/*
 * Shows the ranked team's daily gifts one week at a time and pays out the one that is due. OnShow
 * picks the page, and ShowWeek paints its seven rows from the calendar and keeps the time it used
 * in m_ShownAt. Collect hands that same time back to the calendar, so the gift on screen is the
 * one that is judged. OnUpdate compares m_ShownAt with the present to notice a new day, and OnHide
 * uploads the progress once if something was collected.
 */
#include "online/shops/MPDailyRewardView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedCalendar.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/remote/CloudBackup.h"

#include <fmt/format.h>

REFLECT(DailyRewardRow)
{
    FIELD(m_CurrencyIcon);
    FIELD(m_CurrencyValue);
    FIELD(m_TextDay);
    FIELD(m_DueMark);
    FIELD(m_TakenMark);
    FIELD(m_CollectButton);
}

REFLECT(MPDailyRewardView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Days);
    FIELD(m_Weeks);
    METHOD(Collect);
}

namespace
{
constexpr int DaysOfAWeek = 7;
}

void DailyRewardRow::Show(int day, const RankedGift& gift, State state)
{
    // One kind of content is shown, in the order card, spins, MC, MP. A gift with 1 spin and 500
    // MC would read "1 spin".
    const bool isCard = gift.card != RankedCardType::None;
    m_CurrencyIcon.Get()->SetIcon(isCard ? "person" : gift.spins > 0 ? "ring" : gift.mc > 0 ? "mc" : "mp");
    SetWords(m_CurrencyValue, isCard           ? ToText(gift.card) + " player"
                              : gift.spins > 0 ? fmt::format("{} spin{}", gift.spins, gift.spins == 1 ? "" : "s")
                              : gift.mc > 0    ? fmt::format("{} MC", FormatAmount(gift.mc))
                                               : fmt::format("{} MP", gift.mp));
    SetWords(m_TextDay, fmt::format("Day {}", day + 1));
    SetShown(m_DueMark, state == State::Due);
    SetShown(m_TakenMark, state == State::Taken);
    m_CollectButton.Get()->SetUIButtonType(state == State::Taken ? "COLLECTED" : "COLLECT",
                                           state == State::Due ? ButtonType::GREEN : ButtonType::GRAY);
    m_CollectButton.Get()->GetButton()->SetIsInteractable(state == State::Due);
    // The rows are reused for each week, so the object's name follows the day: day 7, the first of
    // the second page, gives "Collect8".
    m_CollectButton.Get()->GetGameObject().SetName(fmt::format("Collect{}", day + 1));
}

void DailyRewardRow::TakeFocus()
{
    Ui::Get().focus.Set(m_CollectButton.Get()->GetButton());
}

void MPDailyRewardView::OnInitialize()
{
    for (std::size_t i = 0; i < m_Weeks.size(); ++i)
        m_Weeks[i].Get()->onChanged.Add(*this, [this, i](bool isOn) {
            // A toggle also reports that it goes off; without this test the week being left would
            // be painted too.
            if (isOn)
                ShowWeek(static_cast<int>(i));
        });
}

void MPDailyRewardView::OnShow()
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (!team)
        return;
    // With no gift due, the number of gifts taken points at the next day. After the last gift that
    // number equals Days, so it is capped to keep the page and row in range. Example: 9 taken and
    // none due gives page 1, row 2.
    const int day = RankedCalendar::GetDay(*team, RankedCalendar::GetNow())
                        .value_or(std::min(team->MPDailyRewardAchivedInDay, RankedCalendar::Days - 1));
    m_Weeks[static_cast<std::size_t>(day / DaysOfAWeek)].Get()->SetIsOn(true);
    // Painted here as well, so the page doesn't depend on the toggle reporting a change when it
    // was already on.
    ShowWeek(day / DaysOfAWeek);
    m_Days[static_cast<std::size_t>(day % DaysOfAWeek)].Get()->TakeFocus();
}

// Uploads the progress, so that other devices know at once that today's gift was taken.
void MPDailyRewardView::OnHide()
{
    // The exchange clears the flag, so hiding the screen again without a new gift uploads nothing.
    if (std::exchange(m_WasRewardCollected, false))
        CloudBackup::UploadUserDataToCloud(false);
}

// A new day may begin while the gifts are shown. If yesterday's is still there, it is paid first.
void MPDailyRewardView::OnUpdate()
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (team && !RankedCalendar::GetDay(*team, m_ShownAt) && RankedCalendar::GetDay(*team, RankedCalendar::GetNow()))
        OnShow();
}

void MPDailyRewardView::ShowWeek(int week)
{
    m_Week                      = week;
    m_ShownAt                   = RankedCalendar::GetNow();
    const RankedUserModel& team = *RankedDataUpdater::Instance().GetModel();
    const auto             due  = RankedCalendar::GetDay(team, m_ShownAt);
    // Days before this one count as taken. If day 9 is due, 7 and 8 are taken and 10 comes later;
    // if none is due after 10 gifts, 7 to 9 are taken and 10 comes later.
    const int              next = due.value_or(team.MPDailyRewardAchivedInDay);
    for (int i = 0; i < DaysOfAWeek; ++i)
    {
        const int       day = week * DaysOfAWeek + i;
        DailyRewardRow& row = *m_Days[static_cast<std::size_t>(i)].Get();
        // The last week may be short. Its spare rows are hidden, and the calendar isn't asked for
        // their gifts.
        row.GetGameObject().SetActive(day < RankedCalendar::Days);
        if (day < RankedCalendar::Days)
            row.Show(day, RankedCalendar::GetGift(day),
                     due == day   ? DailyRewardRow::State::Due
                     : day < next ? DailyRewardRow::State::Taken
                                  : DailyRewardRow::State::Later);
    }
}

void MPDailyRewardView::Collect()
{
    const auto [status, cards] = RankedCalendar::Collect(m_ShownAt);
    if (status != RankedCalendar::Status::OK)
        return;
    m_WasRewardCollected = true;
    GameManager::Instance()->showToastOnUiThread("Successfully collected", false);
    // Repaints the same page, which turns the row to taken and moves m_ShownAt on to the present.
    ShowWeek(m_Week);
    if (!cards.empty())
        GeneratedCardsView::Open(*GetStateMachine(), cards, "New players");
}
