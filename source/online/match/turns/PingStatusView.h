#pragma once

#include "engine/Handle.h"
#include "ui/framework/AbstractResuableUI.h"

#include <vector>

class Image;

// How good the line is, from all six bars to none.
int GetSignalBars(int milliseconds);

// The line to the server, in an upper corner of the screen, and how many people watch.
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
    void ShowPing(int milliseconds);  // -1: there is no line
    void ShowWatchers(const int& count);

    std::vector<Handle<Image>> m_WifiImages;  // from the weakest
    Handle<Text>               m_PingText;
    Handle<GameObject>         m_PanelTransform;
    Handle<GameObject>         m_Spectate;
    Handle<Text>               m_SpectateCount;

    int m_Cache = -2;  // the last ping shown
};
