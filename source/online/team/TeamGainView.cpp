#include "online/team/TeamGainView.h"

#include "engine/reflection/Reflect.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(TeamGainView)
{
    Base<AbstractResuableUI>();
    FIELD(m_Gains);
}

TeamGainView* TeamGainView::Open(GainCard::Gain gain)
{
    TeamGainView* view = ResuableUIContainer::Show<TeamGainView>();
    if (view)
        view->m_Gains.Get()->Show(std::move(gain));
    return view;
}

void TeamGainView::OnInitialize()
{
    m_Gains.Get()->onFinishAnimation.Add(*this, [this] { Close(); });
}
