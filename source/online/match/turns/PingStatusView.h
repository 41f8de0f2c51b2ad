#pragma once

#include "engine/Handle.h"
#include "ui/framework/AbstractResuableUI.h"

#include <vector>

class Image;

// The quality of the connection, from six bars to none.
int GetSignalBars(int milliseconds);

// Shows the connection to the server in an upper corner of the screen, and the number of spectators.
class PingStatusView : public AbstractAnimatableResuableUI
{
    REFLECTED(PingStatusView);

public:
    void MoveLeft() { Place(0); }
    void MoveRight() { Place(1); }

protected:
    void OnInitialize() override;
    void OnFrame() override;
    void OnDispose() override;

private:
    void Place(float side);
    void ShowPing(int milliseconds);  // -1: no connection
    void ShowWatchers(const int& count);

    std::vector<Handle<Image>> m_WifiImages;  // the weakest first
    Handle<Text>               m_PingText;
    Handle<GameObject>         m_PanelTransform;
    Handle<GameObject>         m_Spectate;
    Handle<Text>               m_SpectateCount;

    int m_Cache = -2;  // the last ping shown
};
