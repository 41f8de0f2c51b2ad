/*
 * Registers the view and its base class for reflection, without fields.
 */
#include "ui/popup/NoInternetView.h"

#include "engine/reflection/Reflect.h"

REFLECT(NoInternetView)
{
    Base<AbstractAnimatableResuableUI>();
}
