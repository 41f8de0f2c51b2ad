#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Icon;
class Text;

// Shows the match's difficulty as a word and up to three stars. Updated whenever its object is activated.
class DifficultyStars : public Component
{
    REFLECTED(DifficultyStars);

protected:
    void OnEnable() override;

private:
    Handle<Text>              m_Label;
    std::vector<Handle<Icon>> m_Stars;
};
