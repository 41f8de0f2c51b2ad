#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class ChoiceRow;
class GameObject;
class PlayerFigure;
class Text;

// The ten leading run scorers or wicket takers of one format of the tour.
class TourStatistics : public Orvel::UI::AnimatableState
{
    REFLECTED(TourStatistics);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void Fill();

    Handle<ChoiceRow>                 m_Formats;  // by SeriesSequence
    Handle<ChoiceRow>                 m_Tabs;     // batting, bowling
    Handle<Text>                      m_TextHeader;
    Handle<Text>                      m_GainText;  // above the figures
    Handle<GameObject>                m_MsgText;
    std::vector<Handle<PlayerFigure>> m_Leaders;
};
