#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;
class UiRect;

// The field from above, in a corner of the screen: who stands where, and where the ball is. Whoever bowls sets his field there.
class FieldingArrangement : public Component
{
    REFLECTED(FieldingArrangement);

protected:
    void OnFrame() override;

private:
    void Show(std::size_t dot, const GameObject* object);

    Handle<GameObject> m_Dots;     // fielders, bowler, keeper, batsmen, and the ball
    Handle<GameObject> m_Choices;  // what changes the field
    Handle<Text>       m_FieldText;
};
