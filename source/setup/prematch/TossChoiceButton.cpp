/*
 * Colours the label and the image of a button together, for its normal and its hovered look.
 */
#include "setup/prematch/TossChoiceButton.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REFLECT(TossChoiceButton)
{
    FIELD(m_TextDefaultColor);
    FIELD(m_BtnSelectedColor);
}

void TossChoiceButton::Paint(const Color& text, const Color& button) const
{
    // Needs this path of children.
    GetGameObject().FindPath("Main/Label")->Get<Text>()->SetColor(text);
    GetComponent<Image>()->SetColor(button);
}
