#pragma once

#include "core/singletons/Manager.h"

// Shows the last ball once more.
class ReplayManager : public Manager<ReplayManager>
{
    REFLECTED(ReplayManager);

public:
    bool isReplay = false;  // who plays sounds, scores or decides must do nothing then: it has all happened already
};
