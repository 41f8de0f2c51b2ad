#pragma once

#include "ui/framework/AbstractResuableUI.h"

// Lies over everything, the popup too, until the connection is back. Meanwhile the back key does nothing.
class NoInternetView : public AbstractAnimatableResuableUI
{
    REFLECTED(NoInternetView);

public:
    NoInternetView() { m_CanExistInDifferentScenes = true; }
};
