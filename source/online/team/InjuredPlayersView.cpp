#include "online/team/InjuredPlayersView.h"

#include "core/util/Dates.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/ranked/RankedCard.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(InjuredPlayersView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_RankedPlayerCard);
    FIELD(m_DescriptionText);
    METHOD(UpdateTimer);
    METHOD(Close);
}

void InjuredPlayersView::Open(const RankedPlayerDatum& card, std::int64_t seconds)
{
    InjuredPlayersView& view = *ResuableUIContainer::Show<InjuredPlayersView>();
    view.m_RankedPlayerCard.Get()->Show(card, {});
    view.m_TimeRemaining = seconds;
    view.CancelCalls(&InjuredPlayersView::UpdateTimer);
    SetWords(view.m_DescriptionText, GetTimeText(seconds));
    view.CallRepeatedly(&InjuredPlayersView::UpdateTimer, 1, 1);
}

void InjuredPlayersView::UpdateTimer()
{
    if (--m_TimeRemaining > 0)
        return SetWords(m_DescriptionText, GetTimeText(m_TimeRemaining));
    CancelCalls(&InjuredPlayersView::UpdateTimer);
    Close();
}

std::string InjuredPlayersView::GetTimeText(std::int64_t seconds)
{
    return "THIS PLAYER IS INJURED AND WILL NOT BE AVAILABLE UNTIL: " + Utility::FormatCountdown(seconds);
}
