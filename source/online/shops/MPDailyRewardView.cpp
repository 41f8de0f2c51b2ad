#include "online/shops/MPDailyRewardView.h"

#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGifts.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(RankedGiftView)
{
    FIELD(m_Icon);
    FIELD(m_Amount);
    OPTIONAL_FIELD(m_Day);
    OPTIONAL_FIELD(m_TakenMark);
    OPTIONAL_FIELD(m_DueMark);
}

REFLECT(MPDailyRewardView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_SampleDay);
    FIELD(m_Grid);
    FIELD(m_CollectButton);
    METHOD(Collect);
}

void RankedGiftView::Show(const RankedGift& gift)
{
    m_Icon.Get()->SetIcon(gift.mc > 0 ? "coin" : gift.mp > 0 ? "token" : "person");
    SetWords(m_Amount, gift.card != RankedCardType::None ? ToText(gift.card) : std::to_string(gift.mc + gift.mp));
}

void RankedGiftView::ShowDay(int day, bool isTaken, bool isDue)
{
    Show(RankedCalendar::GetGift(day));
    SetWords(m_Day, fmt::format("Day {}", day + 1));
    SetShown(m_TakenMark, isTaken);
    SetShown(m_DueMark, isDue);
}

void MPDailyRewardView::OnShow()
{
    while (std::ssize(m_Days) < RankedCalendar::Days)
        m_Days.emplace_back(m_SampleDay.Get()->GetGameObject().Clone(m_Grid.Get()).Get<RankedGiftView>());
    Fill();
}

void MPDailyRewardView::Fill()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    const std::optional<int> due   = RankedCalendar::GetDay(*model, Utility::GetTimestampNow());
    const int                taken = due.value_or(model->MPDailyRewardAchivedInDay);
    for (int day = 0; day < RankedCalendar::Days; ++day)
    {
        RankedGiftView& view = *m_Days[static_cast<std::size_t>(day)].Get();
        view.GetGameObject().SetActive(true);
        view.ShowDay(day, day < taken, due == day);
    }
    m_CollectButton.Get()->SetIsInteractable(due.has_value());
}

void MPDailyRewardView::Collect()
{
    if (const RankedCards cards = RankedCalendar::Collect(Utility::GetTimestampNow()); !cards.empty())
        return GeneratedCardsView::Open(*GetStateMachine(), cards, "New players");
    Fill();
}

void MPDailyRewardView::OnClickBack()
{
    GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
}
