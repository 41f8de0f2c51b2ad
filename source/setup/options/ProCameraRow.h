#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Text;
class Toggle;
class UIGenericButton;

// Switches the pro camera on and off, and offers it while it is locked: for one match by a video, or for good for gems. The
// match settings and both settings screens have this row.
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
};
