#pragma once

#include "engine/Listeners.h"

// Where the player looks after his ranked team.
class PlayerManagementView
{
public:
    // He wants his eleven to have one more contract each, or as many as they may have.
    static inline Listeners<> OnSingleRefillOfPlayingXIClickAction;
    static inline Listeners<> OnFullRefillOfPlayingXIClickAction;
};
