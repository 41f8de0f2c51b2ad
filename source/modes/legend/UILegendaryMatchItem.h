#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

class Button;
class Crest;
class GameObject;
class Icon;
class Image;
class Text;
class UIGenericButton;
struct LegendaryMatchInfo;
struct LegendaryMatchProgression;

// The card of one innings.
class UILegendaryMatchItem : public Component
{
    REFLECTED(UILegendaryMatchItem);

public:
    Listeners<> onUnlocked;  // the next one may have opened too
    Listeners<> onBegun;

    void    Init(int campaignId, const LegendaryMatchInfo& match,
                 const LegendaryMatchProgression* progress);  // null: the match is locked
    void    ShowFTUE(bool isGuiding);                         // while guiding, it is lit up, and can only be played
    Button& GetButton() const;                                // plays, or unlocks

private:
    void UpdateItemUI(const LegendaryMatchProgression* progress);
    void ShowMainButton(const LegendaryMatchProgression& progress);
    void OnButtonClicked();
    void OnMatchItemClicked();
    void OnRewardButtonClicked();
    void ShowInfoPopup();
    void Begin(bool isNew);

    Handle<Text>            m_NumberText;
    Handle<Text>            m_DateText;
    Handle<Text>            m_TeamsNameText;
    Handle<Crest>           m_OwnCrest;
    Handle<Crest>           m_OpponentCrest;
    Handle<Text>            m_LocationText;
    Handle<Text>            m_TargetText;
    Handle<Icon>            m_ImageStatus;
    Handle<GameObject>      m_LockedText;
    Handle<Image>           m_PanelImage;
    Handle<Button>          m_InfoButton;
    Handle<UIGenericButton> m_RewardsButton;
    Handle<UIGenericButton> m_UnlockConditionButton;

    const LegendaryMatchInfo* m_Match      = nullptr;  // of the tables, which outlive every scene
    int                       m_CampaignId = 0;
};
