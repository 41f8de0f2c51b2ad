#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Image;
class SeriesTally;
class Text;
class TourBanner;

// The end of a tour: the results of its series. The next screen shows the trophy and the prize.
class TourResult : public Orvel::UI::AnimatableState
{
    REFLECTED(TourResult);

protected:
    void OnShow() override;

private:
    Handle<Text>                     m_TourDetailText;
    Handle<TourBanner>               m_Banner;
    Handle<Text>                     m_Score;
    std::vector<Handle<SeriesTally>> m_Series;  // by SeriesSequence
    Handle<Image>                    m_Slider;
    Handle<Text>                     m_Percentage;
};
