/*
 * Gives white texts an outline at creation and makes them slightly lower, on its own object or on
 * those GetAllBelow finds.
 */
#include "ui/widgets/TextOutLineApplier.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"

REFLECT(TextOutLineApplier)
{
    FIELD(m_TextOutlineColor);
    FIELD(m_BApplieAllChields);
}

namespace
{
constexpr float OutlineAlpha = 0.5f;
constexpr float OutlineWidth = 2.5f;
constexpr float TextHeight   = 0.9f;  // of its usual one
}

void TextOutLineApplier::OnCreate()
{
    Color outline = m_TextOutlineColor;
    // Replaces the opacity set in m_TextOutlineColor.
    outline.alpha = OutlineAlpha;
    for (Text* text : m_BApplieAllChields ? GetGameObject().GetAllBelow<Text>(true) : GetGameObject().GetAll<Text>())
    {
        if (text->GetColor() != Color{ 1, 1, 1, 1 })
            return;
        // A width already set on the text is kept; otherwise 2.5 is used.
        text->SetOutline(outline, text->GetOutlineWidth() > 0 ? text->GetOutlineWidth() : OutlineWidth);
        // Replaces the earlier scale instead of multiplying it, so a second run wouldn't shrink
        // the text further.
        text->GetTransform().SetLocalScale({ 1, TextHeight, 1 });
    }
}
