#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Image;
class MatchInfo;

// The balls of this over in a row: boundaries are highlighted, and balls still to come are empty.
class OverBalls : public Component
{
    REFLECTED(OverBalls);

public:
    void Show(const MatchInfo& match);

private:
    std::vector<Handle<Image>> m_Balls;  // each with a text below it
};
