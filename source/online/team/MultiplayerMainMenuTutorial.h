#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>

// Explains the multiplayer home to a new player. Opened by the help button, so nobody has to read it first.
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
