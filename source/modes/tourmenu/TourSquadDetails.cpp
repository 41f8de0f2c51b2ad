#include "modes/tourmenu/TourSquadDetails.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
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
        m_Squads[static_cast<std::size_t>(format)].Get()->FindBelow("MsgText")->SetActive(series.matches > 0 &&
                                                                                          series.squad.empty());
    }
    StartRoutine(ListSquads());
}

// The names appear one after the other, in all columns at once.
Routine TourSquadDetails::ListSquads()
{
    constexpr float       SecondsPerRow = 0.05f;
    constexpr std::size_t SquadSize     = 16;
    for (std::size_t count = 1; count <= SquadSize; ++count)
    {
        for (const SeriesSequence format : AllSeries)
        {
            const std::span<const PlayerDetails> squad = TourManager::Instance().GetTour().Get(format).squad;
            m_Squads[static_cast<std::size_t>(format)].Get()->FindBelow("Names")->Get<Text>()->SetPlainText(
                ListNames(squad.first(std::min(count, squad.size()))));
        }
        co_await RealSeconds(SecondsPerRow);
    }
}
