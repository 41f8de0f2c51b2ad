#pragma once

#include "core/singletons/Manager.h"

// Tells the player, in a popup, if a saved document was restored, is lost or can't be read. It is created in the start-up
// scene, and waits until other popups are closed.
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
