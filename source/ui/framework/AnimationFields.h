#pragma once

#include "engine/reflection/Reflect.h"
#include "ui/framework/Contract.h"

// Use it in the REFLECT of a view: the fields with which scene files set its animation.
#define ANIMATION_FIELDS                                                                                                       \
    FIELD(revealAnimationType);                                                                                                \
    FIELD(revealEaseType);                                                                                                     \
    FIELD(revealSpeed);                                                                                                        \
    FIELD(revealdelay);                                                                                                        \
    FIELD(hideAnimationType);                                                                                                  \
    FIELD(concealEaseType);                                                                                                    \
    FIELD(hideSpeed);                                                                                                          \
    FIELD(hideDelay);                                                                                                          \
    FIELD(smallestScale);                                                                                                      \
    OPTIONAL_FIELD(movingPart)
