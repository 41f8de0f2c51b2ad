#pragma once

#include "ui/framework/AbstractResuableUI.h"

struct MLEventData;

// Opens the line to the other players, and says how far that is. Then the hub comes, unless whoever has shown it knows better.
class MultiplayerConnectionView : public AbstractAnimatableResuableUI
{
    REFLECTED(MultiplayerConnectionView);

public:
    void Stay() { m_LeadsToHub = false; }  // after Show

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
