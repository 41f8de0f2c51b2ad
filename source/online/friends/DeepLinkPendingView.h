#pragma once

#include "ui/framework/AbstractResuableUI.h"

// Shows how long the friend who sent the link will wait.
class DeepLinkPendingView : public AbstractAnimatableResuableUI
{
    REFLECTED(DeepLinkPendingView);

public:
    void ShowSeconds(int seconds);

private:
    Handle<Text> m_Text;
};
