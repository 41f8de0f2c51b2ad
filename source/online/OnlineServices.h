#pragma once

#include "core/singletons/Manager.h"

#include <any>

// What the game asks of the server by itself: at the start the player's messages and how his league has ended, and whenever a
// scene has loaded, to keep his progress. Whoever comes back to the game may have spent energy on another device.
class OnlineServices : public Manager<OnlineServices>
{
    REFLECTED(OnlineServices);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnPlayerReady();
    void OnFocused(const std::any& isFocused);

    bool m_IsPlayerReady = false;
};
