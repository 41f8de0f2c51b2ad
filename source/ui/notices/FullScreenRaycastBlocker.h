#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <string>

class Image;

namespace Orvel::UI
{
// Stops every touch while the game waits, and says for what.
class FullScreenRaycastBlocker : public AbstractResuableUI
{
    REFLECTED(FullScreenRaycastBlocker);

public:
    // An empty message hides it; a blank blocks without a word.
    void UpdateView(const std::string& message, float bgAlpha);

private:
    Handle<Text>       m_MessageText;
    Handle<Image>      m_Blocker;
    Handle<GameObject> m_Box;  // around the message
};

// The same while an advert loads.
class LoadAdFullScreenRaycastBlocker : public FullScreenRaycastBlocker
{
    REFLECTED(LoadAdFullScreenRaycastBlocker);
};
}
