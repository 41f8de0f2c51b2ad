#pragma once

#include "ui/framework/AbstractResuableUI.h"

struct MLEventData;

// Connects to the room server, and shows the progress. Then it opens the multiplayer home, unless Stay was called.
class MultiplayerConnectionView : public AbstractAnimatableResuableUI
{
    REFLECTED(MultiplayerConnectionView);

public:
    void Stay() { m_LeadsToHub = false; }  // call it after Show

protected:
    void OnShow() override;
    void OnHide() override;
    void OnAnimationRevealEnd() override;

private:
    void OnMLEvent(const MLEventData& news);
    void OnConnected();

    Handle<Text> m_MLConnectionText;
    bool         m_LeadsToHub = true;
};
