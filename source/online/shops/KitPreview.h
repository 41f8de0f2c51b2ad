#pragma once

#include "engine/scenes/Component.h"
#include "ui/LivePicture.h"

#include <functional>
#include <string>

class GameObject;
class UIDraggable;

// Shows a jersey on somebody, or a bat, as a live model on a canvas. A UIDraggable on the same object turns it, and
// so do buttons. The models are in a template with a camera, below its child "Turned".
class KitPreview : public Component
{
    REFLECTED(KitPreview);

public:
    void ShowJersey(int jersey);
    void ShowBat(int sticker);
    void FaceFront();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    void Show(std::function<void(GameObject& turned)> dress);
    void Turn(int degrees) { m_Turn += static_cast<float>(degrees); }

    std::string m_Models;  // the template, like "UI/Pictures/KitWearer"
    float       m_FirstAngle = 0;
    float       m_SlerpSpeed = 8;

    std::function<void(GameObject&)> m_Dress;
    LivePicture                      m_Picture;    // only exists while it is visible
    int                              m_Face  = 1;  // another one each time the preview opens
    float                            m_Turn  = 0;  // by buttons
    float                            m_Angle = 0;
};
