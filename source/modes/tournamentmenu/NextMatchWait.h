#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Text;

// Counts down to the next match of a tournament of the poll. Hidden while the match may be played.
class NextMatchWait : public Component
{
    REFLECTED(NextMatchWait);

protected:
    void OnFrame() override;

private:
    Handle<GameObject> m_LockImage;
    Handle<Text>       m_TimeRemainingText;
};
