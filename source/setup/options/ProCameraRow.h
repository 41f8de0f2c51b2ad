#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Text;
class Toggle;
class UIGenericButton;

// A row that switches the pro camera on and off. While the camera is locked, it offers it for one match for a video, or
// permanently for gems; after a video it can still be bought. Used in the match settings and on both settings screens.
class ProCameraRow : public Component
{
    REFLECTED(ProCameraRow);

protected:
    void OnEnable() override { Refresh(); }
    void OnStart() override;

private:
    void Refresh();
    void Choose(bool isProCam);

    void onClickAdWatchButton();
    void onClickBuyGemsButton();
    void Buy();

    Handle<Toggle>          m_ProCam;
    Handle<GameObject>      m_Offer;
    Handle<Text>            m_OfferNote;
    Handle<GameObject>      m_UnlockButtons;
    Handle<UIGenericButton> m_AdWatchButton;
    Handle<UIGenericButton> m_BuyGemsButton;
    Handle<UIGenericButton> m_KeepButton;  // beside the switch, while the camera is unlocked for one match
};
