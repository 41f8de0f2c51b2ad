#pragma once

#include "core/defines/ScreenDefines.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Text;
struct TweenOptions;

// A coach who slides in from below and explains one thing about ranked teams.
class FTUEPopUp : public Component
{
    REFLECTED(FTUEPopUp);

public:
    // Sets the text for a topic, and hides the coach until he is needed. One text contains the limit on XP for the player's
    // tier of this season.
    void SetData(Defines::FTUEType topic, int seasonTier);

    void MoveUp(float seconds, float delaySeconds);
    void MoveDown(float seconds, float delaySeconds);  // deactivated afterwards

private:
    void MoveTo(float height, float seconds, TweenOptions options);

    Handle<Text>       m_FTUEText;
    Handle<GameObject> m_Bubble;
};
