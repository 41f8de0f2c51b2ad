#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

class Button;
class GameObject;

// Beside the two screens of the legend's road: leads a new player to his first innings.
class LegendGuide : public Component
{
    REFLECTED(LegendGuide);

public:
    void OnErasShown(Button& firstEra);
    void OnEraOpened();
    void OnMatchesShown(Button& firstMatch);
    void OnMatchBegun();
    void ResetFTUE();  // the screen is left

protected:
    void OnDestroy() override;

private:
    void    FTUE_PopupButtonClick();
    Routine FadeOutPanelElements();
    void    BeginStep(int step);
    void    EndStep();

    Handle<GameObject> m_FtuePopup;  // what the road is about, told in three parts
    Handle<Button>     m_FirstEra;
    int                m_Step             = 0;  // as it is reported; 0: none runs
    double             m_StepStartSeconds = 0;
};
