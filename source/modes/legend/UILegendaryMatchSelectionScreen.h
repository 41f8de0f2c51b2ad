#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class CustomScrollRect;
class GameObject;
class NodeButton;
class PlayerPortrait;
class Text;
class UILegendaryMatchItem;

// The innings of one era, a card each, with numbered nodes to jump along them.
class UILegendaryMatchSelectionScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(UILegendaryMatchSelectionScreen);

public:
    static void OpenFor(IUIStateMachine& menu, int campaignId);

    void OnClickBack() override;  // back to the eras

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;

private:
    void ShowCards();
    void CreateNodes();
    void SetScrollPosition();
    void OnCurrentMatchIdChange(int page);
    void OnClickNode(int node);

    Handle<Text>                              m_TitleText;
    Handle<Text>                              m_YearText;
    Handle<PlayerPortrait>                    m_Hero;
    Handle<CustomScrollRect>                  m_HorizontalScrollSnap;
    Handle<GameObject>                        m_ContentPanel;
    Handle<GameObject>                        m_SampleCard;
    Handle<GameObject>                        m_NodesParent;
    Handle<GameObject>                        m_SampleNode;
    std::vector<Handle<UILegendaryMatchItem>> m_Cards;  // reused for all eras; some need fewer
    std::vector<Handle<NodeButton>>           m_Nodes;
    int                                       m_CampaignId  = 1;
    int                                       m_CurrentNode = 1;  // of the card in the middle
};
