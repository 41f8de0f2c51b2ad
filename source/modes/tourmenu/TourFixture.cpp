#include "modes/tourmenu/TourFixture.h"

#include "core/defines/ManagerTypes.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourManager.h"
#include "modes/tours/TourPlan.h"
#include "setup/options/Grounds.h"

#include <fmt/format.h>

REFLECT(TourFixture)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Series);
}

void TourFixture::OnShow()
{
    const TournamentPrefs&            run   = GetShownRun();
    const _Tour_Prefs&                tour  = TourManager::Instance().GetTour();
    const std::vector<SeriesSequence> order = GetPlayingOrder(tour);
    std::size_t                       index = 0;
    int                               rows  = 0;  // with the headers
    for (std::size_t place = 0; place < m_Series.size(); ++place)
    {
        GameObject& panel = *m_Series[place].Get();
        panel.SetActive(place < order.size());
        if (place >= order.size())
            continue;
        const SeriesSequence format = order[place];
        panel.FindBelow("HeaderText")->Get<Text>()->SetText(GetLabel(format));
        ++rows;
        for (int match = 0; match < TourSeries::MostMatches; ++match)
        {
            GameObject& row = *panel.FindBelow(fmt::format("Match{}", match + 1));
            row.SetActive(match < tour.Get(format).matches);
            if (match >= tour.Get(format).matches)
                continue;
            const TournamentFactory::Match& fixture = run.fixtures[index];
            const std::string               result  = GetResultText(fixture);
            const char*                     look    = rows++ % 2 == 1 ? "RowOdd" : "RowEven";
            row.Get<Image>()->SetLook(TournamentFactory::FindUserFixture(run) == index ? "RowChosen" : look);
            // "2ND TEST" and the result's words are the same as on the tour's home and in the match.
            row.FindBelow("MatchSrNo")->Get<Text>()->SetText(GetMatchTitle(format, match));
            const auto ground = static_cast<StadiumTags>(TournamentFactory::GetGround(run, index));
            row.FindBelow("Venue")->Get<Text>()->SetText(GetGroundCity(ground));
            row.FindBelow("Description_Date")
                ->Get<Text>()
                ->SetText(result.empty() ? GetMatchDate(tour, format, match) : result);
            ++index;
        }
    }
}
