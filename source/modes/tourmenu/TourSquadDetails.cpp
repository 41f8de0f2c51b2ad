#include "modes/tourmenu/TourSquadDetails.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tourmenu/SquadNames.h"
#include "modes/tours/TourManager.h"

REFLECT(TourSquadDetails)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Squads);
}

void TourSquadDetails::OnShow()
{
    for (const SeriesSequence format : AllSeries)
    {
        const TourSeries& series = TourManager::Instance().GetTour().Get(format);
        const GameObject& panel  = *m_Squads[static_cast<std::size_t>(format)].Get();
        panel.FindBelow("Names")->Get<Text>()->SetPlainText(ListNames(series.squad));
        panel.FindBelow("MsgText")->SetActive(series.matches > 0 && series.squad.empty());
    }
}
