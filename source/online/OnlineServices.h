#pragma once

#include "core/singletons/Manager.h"

// What the game asks of the server by itself: at the start the player's messages and how his league has ended, and whenever a
// scene has loaded, to keep his progress.
class OnlineServices : public Manager<OnlineServices>
{
    REFLECTED(OnlineServices);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnPlayerReady();

    bool m_IsPlayerReady = false;
};
