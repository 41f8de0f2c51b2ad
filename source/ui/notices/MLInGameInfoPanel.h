#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <string>

class Image;

namespace Orvel::UI
{
// A line of text in an online match: "WAITING FOR YOUR OPPONENT...".
class MLInGameInfoPanel : public AbstractResuableUI
{
    REFLECTED(MLInGameInfoPanel);

public:
    // An empty message keeps the last one.
    void UpdateView(const std::string& message, bool blockRaycast);

private:
    Handle<Image> m_RaycastImage;  // over the whole screen
    Handle<Text>  m_Message;
};
}
