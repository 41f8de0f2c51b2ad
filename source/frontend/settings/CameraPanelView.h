#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class ChoiceRow;
class GameObject;

namespace Orvel::UI
{
// The setting for the bowling camera. The batting camera on the same panel is a ProCameraRow.
class CameraPanelView : public Component
{
    REFLECTED(CameraPanelView);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    Handle<ChoiceRow>  m_BowlingCams;    // in the order of BowlingCam
    Handle<GameObject> m_CamChangeText;  // shown only during a match
};
}
