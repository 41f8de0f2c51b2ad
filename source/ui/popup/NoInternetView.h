#pragma once

#include "core/defines/NetworkDefines.h"
#include "engine/Listeners.h"
#include "ui/framework/AbstractResuableUI.h"

// Lies over everything, the popup too, until the connection is back. Meanwhile the back key does nothing.
class NoInternetView : public AbstractAnimatableResuableUI
{
    REFLECTED(NoInternetView);

public:
    // The state of the network, and whether the view has come up or gone.
    static inline Listeners<InternetStatus, bool> onInterrupt;

    NoInternetView() { m_CanExistInDifferentScenes = true; }
};
