#pragma once

#include "ui/framework/AbstractResuableUI.h"

// Says how long the friend of a link still waits.
class DeepLinkPendingView : public AbstractAnimatableResuableUI
{
    REFLECTED(DeepLinkPendingView);

public:
    void ShowSeconds(int seconds);

private:
    Handle<Text> m_Text;
};
