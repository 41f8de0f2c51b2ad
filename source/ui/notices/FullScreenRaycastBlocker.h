#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <string>

class Image;

namespace Orvel::UI
{
// Blocks the whole screen while the game waits, with a message.
class FullScreenRaycastBlocker : public AbstractResuableUI
{
    REFLECTED(FullScreenRaycastBlocker);

public:
    // An empty message hides it; a space blocks the screen without a message.
    void UpdateView(const std::string& message, float bgAlpha);

private:
    Handle<Text>       m_MessageText;
    Handle<Image>      m_Blocker;
    Handle<GameObject> m_Box;  // around the message
};

// The same, while an advert is loading.
class LoadAdFullScreenRaycastBlocker : public FullScreenRaycastBlocker
{
    REFLECTED(LoadAdFullScreenRaycastBlocker);
};
}
