#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Icon;
class Text;

// The match's difficulty as a word and up to three stars. It fills itself whenever it comes into view.
class DifficultyStars : public Component
{
    REFLECTED(DifficultyStars);

protected:
    void OnEnable() override;

private:
    Handle<Text>              m_Label;
    std::vector<Handle<Icon>> m_Stars;
};
