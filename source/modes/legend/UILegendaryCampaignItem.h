/*
 * Declares the card that shows one era with its progress, rewards and unlock price. Whoever
 * creates it calls Init with the era and the progress, and listens to onOpened for the id of the
 * era that the player opens.
 */
#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

class Button;
class GameObject;
class Image;
class PlayerPortrait;
class RawImage;
class Text;
class UIGenericButton;
struct LegendaryCampaignData;
struct LegendaryCampaignProgressionData;
struct LegendaryUserProgressionData;

// The card of one era.
class UILegendaryCampaignItem : public Component
{
    REFLECTED(UILegendaryCampaignItem);

public:
    Listeners<int> onOpened;  // the player opens the era to see its innings

    void    Init(const LegendaryCampaignData& campaign, const LegendaryUserProgressionData& progress);
    void    ShowFTUE(bool isGuiding);  // while guiding, the card can only be opened
    Button& GetButton() const;

private:
    // Needs m_Campaign, so it is called from Init after that is set.
    void UpdateItemUI(const LegendaryCampaignProgressionData& progress);
    void OnCampaignItemClicked();
    void OnRewardButtonClicked();
    void OnUnlockConditionButtonClicked();

    Handle<Text>            m_TitleText;
    Handle<Text>            m_YearText;
    Handle<Text>            m_StoryText;
    Handle<Image>           m_CampaignImage;
    Handle<PlayerPortrait>  m_Hero;
    Handle<RawImage>        m_HeroPhoto;
    Handle<Text>            m_MatchesText;  // "2 / 6"
    Handle<Image>           m_FillImage;
    Handle<Text>            m_PlayText;
    Handle<GameObject>      m_ProgressionObj;
    Handle<GameObject>      m_LockedMark;
    Handle<UIGenericButton> m_RewardsButton;
    Handle<UIGenericButton> m_UnlockConditionButton;

    const LegendaryCampaignData* m_Campaign   = nullptr;  // of the tables, which outlive every scene
    // Copied from the progress at each painting, so that a click is judged by what the card shows.
    // It goes stale if the progress changes without a new Init.
    bool                         m_IsUnlocked = false;
};
