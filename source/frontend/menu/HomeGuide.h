#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class ScrollView;

// Stands on the object of the home screen: announces newly unlocked modes, and guides the player to their cards.
class HomeGuide : public Component
{
    REFLECTED(HomeGuide);

public:
    // True if it shows an announcement or a hint.
    bool CheckLevelBasedUnlocking();

    void OnCardChosen(const std::string& card);  // ends the hint that points to this card
    void ResetFTUE();

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void CheckAgain();
    bool CheckFTUE();
    void ReportStep(const std::string& step, const std::string& guidance, bool isTimed) const;

    Handle<ScrollView> m_Modes;
    std::string        m_GuidedCard;  // empty: no hint
    double             m_StepStartSeconds = 0;
    bool               m_IsFirstUnlock    = false;  // reported, and its guide hasn't ended yet
};
