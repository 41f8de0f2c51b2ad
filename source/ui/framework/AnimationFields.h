#pragma once

#include "engine/reflection/Reflect.h"
#include "ui/framework/Contract.h"

// Stands in the REFLECT of a view: what scene files may say of its animation.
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
