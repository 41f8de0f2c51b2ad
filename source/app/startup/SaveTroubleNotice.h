#pragma once

#include "core/singletons/Manager.h"

// Tells the player, in a popup, when a saved document was restored, is lost or can't be read. It lives from the start-up scene
// on, and waits for any other popup to close.
class SaveTroubleNotice : public Manager<SaveTroubleNotice>
{
    REFLECTED(SaveTroubleNotice);

public:
    // Shows the popup if there is something new to tell. True until the player has answered it.
    bool Tell();

protected:
    void OnFrame() override { Tell(); }

private:
    bool m_IsAsking = false;
};
