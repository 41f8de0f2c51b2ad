#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class ScrollView;

// Beside the home screen: announces a mode that the player has just earned, and guides him to its card.
class HomeGuide : public Component
{
    REFLECTED(HomeGuide);

public:
    // True if it has taken over the screen, with an announcement or a hint.
    bool CheckLevelBasedUnlocking();

    void OnCardChosen(const std::string& card);  // ends the hint that pointed at it
    void ResetFTUE();

private:
    void CheckAgain() { CheckLevelBasedUnlocking(); }
    bool CheckFTUE();
    void ReportStep(const std::string& step, const std::string& guidance, bool isTimed) const;

    Handle<ScrollView> m_Modes;
    std::string        m_GuidedCard;  // empty while no hint is shown
    double             m_StepStartSeconds = 0;
};
