#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "ui/framework/AbstractResuableUI.h"

#include <vector>

class GameObject;

// Offers Elvane as a guest star for the user's side, for a video. It stands on the object of MenuController, and shows its
// buttons on several screens while the offer is open.
class GuestStarOffer : public Component
{
    REFLECTED(GuestStarOffer);

public:
    // Opens the popup automatically, once for each choice of teams.
    void CheckAndShowGetElvanePopup();
    void Reset();

    // After another choice of teams: a video that the player has watched still counts.
    void RenewGuestStar();

protected:
    void OnFrame() override;

private:
    bool GetIsOpen() const;
    void ShowPopup();
    void AddElvanePopUpCallBack(int button);
    void OnWatchAdSucess();

    std::vector<Handle<GameObject>> m_GetElvaneButtons;
    bool                            m_IsPrompted      = false;
    bool                            m_HasWatchedVideo = false;
};

// The popup of the offer. Its buttons report 1 for the video and 0 for "not now".
class AddElvanePopup : public AbstractAnimatableResuableUI
{
    REFLECTED(AddElvanePopup);

protected:
    void OnHardwareBackClick() override { ButtonClick(0); }
};
