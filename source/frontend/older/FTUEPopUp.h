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
    // Takes the topic's text and waits out of sight. The player's tier of this season decides the cap on XP that one text names.
    void SetData(Defines::FTUEType topic, int seasonTier);

    void MoveUp(float seconds, float delaySeconds);
    void MoveDown(float seconds, float delaySeconds);  // and is deactivated

private:
    void MoveTo(float height, float seconds, TweenOptions options);

    Handle<Text>       m_FTUEText;
    Handle<GameObject> m_Bubble;
};
