#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>

// Explains the hub to a new player. It waits behind the hub's help button, so that nobody has to read it first.
class MultiplayerMainMenuTutorial : public AbstractAnimatableResuableUI
{
    REFLECTED(MultiplayerMainMenuTutorial);

public:
    static bool GetIsRead();

    void UdpateView(std::function<void()> onSkip) { m_SkipHandler = std::move(onSkip); }

protected:
    void OnHardwareBackClick() override { Skip(); }

private:
    void Skip();

    std::function<void()> m_SkipHandler;
};
