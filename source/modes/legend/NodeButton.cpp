/*
 * Draws one numbered button, whose colour depends on whether it is premium and whose size shows
 * whether it is chosen.
 */
#include "modes/legend/NodeButton.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"

REFLECT(NodeButton)
{
    FIELD(m_NodeNum);
    FIELD(m_NodeImg);
}

Button& NodeButton::GetButton() const
{
    return *GetComponent<Button>();
}

void NodeButton::SetNode(int number, bool isPremium)
{
    // Must be set before HighlightNodeImage, which reads it. That call also puts a reused button
    // back to its unchosen size.
    m_IsPremium = isPremium;
    m_NodeNum.Get()->SetText(std::to_string(number));
    m_NodeNum.Get()->SetColor(isPremium ? Color{ 0, 0, 0, 1 } : Color{ 1, 1, 1, 1 });
    HighlightNodeImage(false);
}

void NodeButton::HighlightNodeImage(bool isOn)
{
    constexpr float ChosenSize = 70, UsualSize = 50;
    constexpr Color Premium{ 1, 0.773f, 0.239f, 1 }, Chosen{ 0.18f, 0.722f, 0.447f, 1 }, Usual{ 0.18f, 0.27f, 0.35f, 1 };

    // Premium wins over chosen, so a chosen premium button differs from the others only by its
    // size.
    m_NodeImg.Get()->SetColor(m_IsPremium ? Premium : isOn ? Chosen : Usual);
    UiRect::Of(m_NodeImg.Get()->GetGameObject()).SetSize(Vector2(isOn ? ChosenSize : UsualSize));
}
