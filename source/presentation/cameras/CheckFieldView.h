#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Camera;
class SwipeArea;
class Text;
class UiRect;

// With the helmet camera the player can't see the field behind the batsman. Before the ball this lets him look round, and shows
// the name of each fielder's place above the fielder.
class CheckFieldView : public Component
{
    REFLECTED(CheckFieldView);

public:
    void onCheckFieldButtonClick();

protected:
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void setCheckField(bool checkField);
    void SeeThroughStriker();
    void NameFielders(const Camera& camera);

    bool  m_IsOpen       = false;
    float m_Yaw          = 0;  // degrees
    float m_YawWhenHeld  = 0;
    bool  m_WasHeld      = false;
    float m_StrikerAlpha = 0;

    Handle<GameObject> m_CheckField;
    Handle<Text>       m_CheckFieldText;
    Handle<SwipeArea>  m_TurnArea;
    Handle<GameObject> m_Places;  // its one child is copied for each fielder
};
