#pragma once

#include "engine/Handle.h"
#include "modes/tours/TourPrefs.h"
#include "ui/framework/AnimatableState.h"

#include <optional>
#include <vector>

class Image;
class SeriesTally;
class Text;
class TourBanner;

// The home screen of a tour: the next match, the scores of its series, and its progress.
class TourHomeMenu : public Orvel::UI::AnimatableState
{
    REFLECTED(TourHomeMenu);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;
    void OnRevealAnimationFinish() override;

private:
    void ShowNextMatch();
    void ShowProgress();
    void OnPlay();

    Handle<Text>       m_TourDetailText;
    Handle<TourBanner> m_Banner;
    Handle<Text>       m_StageText;
    Handle<Text>       m_GroundText;
    Handle<Text>       m_PlayLabel;

    std::vector<Handle<SeriesTally>> m_Series;  // by SeriesSequence
    Handle<Image>                    m_Slider;
    Handle<Text>                     m_Percentage;

    std::optional<SeriesSequence> m_AskedForSquad;  // asked once, so that the back button can lead here
};
