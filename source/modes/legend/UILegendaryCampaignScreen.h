#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;
class UILegendaryCampaignItem;

// The eras of the legend's career, each with a card.
class UILegendaryCampaignScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(UILegendaryCampaignScreen);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void ShowCards();
    void ShowLegendaryEraEndPopup();
    void OnOpened(int campaignId);

    static inline int s_LastOpened = 1;  // the era that gets the focus

    Handle<GameObject>                           m_ContentPanel;
    Handle<GameObject>                           m_SampleCard;
    std::vector<Handle<UILegendaryCampaignItem>> m_Cards;
};
