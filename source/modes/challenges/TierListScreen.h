/*
 * Declares the challenge tier screen and the card that it clones for each tier. The screen owns
 * the list of cards and fills them; a card remembers its tier number for the moment it is clicked.
 */
#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Button;
class CustomScrollRect;
class Image;
class Text;
struct TierData;
struct UserChallengePrefs;

// One tier: its ground, stars and rewards, or how many stars unlock it.
class ChallengeTierButtonController : public Component
{
    REFLECTED(ChallengeTierButtonController);

public:
    void    InitializeButton(const TierData& tier, const UserChallengePrefs& prefs);
    // Lets the screen press the card when the row reports a choice. m_TierButton must be set, as
    // the handle is dereferenced unchecked.
    Button& GetButton() const { return *m_TierButton.Get(); }

private:
    void OnClick();

    Handle<Text>       m_TierTitle;
    Handle<Text>       m_TierDescription;
    Handle<Image>      m_Ground;
    Handle<Text>       m_StarsText;
    Handle<Text>       m_TierRewardValue_Coins;
    Handle<Text>       m_TierRewardValue_Tickets;
    Handle<Button>     m_TierButton;
    Handle<GameObject> m_Details;
    Handle<GameObject> m_LockRoot;
    Handle<Text>       m_StarsReqText;
    Handle<GameObject> m_ComingSoonTag;
    // Counts from 1; 0 until InitializeButton has run.
    int                m_Tier = 0;
};

class TierListScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(TierListScreen);

public:
    void OnClickBack() override;  // back to the home screen

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    Handle<CustomScrollRect>                           m_Row;
    Handle<GameObject>                                 m_Content;
    // The pattern that OnShow clones into m_Content.
    Handle<ChallengeTierButtonController>              m_SampleTier;
    // Tier n is at index n - 1. The list grows in OnShow and doesn't shrink.
    std::vector<Handle<ChallengeTierButtonController>> m_Tiers;
};
