#pragma once

#include "core/defines/NetworkDefines.h"
#include "engine/Listeners.h"
#include "ui/framework/AbstractResuableUI.h"

// Covers everything, including the popup, until the connection is back. Meanwhile the back key does nothing.
class NoInternetView : public AbstractAnimatableResuableUI
{
    REFLECTED(NoInternetView);

public:
    // Called with the state of the network, and whether the view has appeared or disappeared.
    static inline Listeners<InternetStatus, bool> onInterrupt;

    NoInternetView() { m_CanExistInDifferentScenes = true; }
};
