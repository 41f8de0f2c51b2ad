/*
 * Turns entries of the palette into colours and paints images with them at creation. A ColorType
 * leads to a text code through GetColorCode, GetColor parses that code, and GraphicColorApplier
 * sets the result on its images. Nothing is kept between calls, so a later change of the fields
 * doesn't reach images already painted.
 */
#include "ui/widgets/GraphicColorController.h"

#include "engine/ColorText.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"

using ColorType = GraphicColorController::ColorType;

// A new ColorType needs an entry here and a case in GetColorCode; without the case it gets the
// colour of ColorNormalButton.
REFLECT_ENUM(GraphicColorController::ColorType, ColorNormalButton, ColorTabDarkButton, ColorTabLightButton,
             ColorButtonContentLight, ColorButtonContentDark, ScreenTitleColor, ScreenHeaderColor1, ScreenContentColor,
             GradelColor, GameBarDarkColor, GameBarLightColor, InAppItemColor, ScreenHeaderColor2, SpecialButtonColor,
             ButtonColor2, AuctionTutorialPanelColor, BuyButton, RowSelectionColor)

REFLECT(GraphicColorApplier)
{
    FIELD(m_ColorType);
    FIELD(m_BApplieAllChields);
    FIELD(m_Transparency);
}

namespace
{
constexpr float PaletteAlpha = 0.8f;
}

std::string_view GraphicColorController::GetColorCode(ColorType type)
{
    switch (type)
    {
    case ColorType::ColorNormalButton: return ColorNormalButton;
    case ColorType::ColorTabDarkButton: return ColorTabDarkButton;
    case ColorType::ColorTabLightButton: return ColorTabLightButton;
    case ColorType::ColorButtonContentLight: return ColorButtonContentLight;
    case ColorType::ColorButtonContentDark: return ColorButtonContentDark;
    case ColorType::ScreenTitleColor: return ScreenTitleColor;
    case ColorType::ScreenHeaderColor1: return ScreenHeaderColor1;
    case ColorType::ScreenContentColor: return ScreenContentColor;
    case ColorType::GradelColor: return GradelColor;
    // The names differ here: both game bar entries use the row colours, as RowSelectionColor does
    // below.
    case ColorType::GameBarDarkColor: return ColorRowTap1;
    case ColorType::GameBarLightColor: return ColorRowTap2;
    case ColorType::InAppItemColor: return InAppItemColor;
    case ColorType::ScreenHeaderColor2: return ScreenHeaderColor2;
    case ColorType::SpecialButtonColor: return SpecialButtonColor;
    case ColorType::ButtonColor2: return ButtonColor2;
    case ColorType::AuctionTutorialPanelColor: return AuctionTutorialPanelColor;
    case ColorType::BuyButton: return "#FFFFFF";
    case ColorType::RowSelectionColor: return ColorRowTapSelect;
    }
    return ColorNormalButton;
}

Color GraphicColorController::GetColor(std::string_view code, bool keepsAlpha)
{
    // Text that can't be parsed gives a default Color, not an error; its alpha still becomes 0.8
    // unless keepsAlpha is set.
    Color color = ColorFromText(code).value_or(Color{});
    if (!keepsAlpha)
        color.alpha = PaletteAlpha;
    return color;
}

void GraphicColorApplier::OnCreate()
{
    Color color = GraphicColorController::GetColor(GraphicColorController::GetColorCode(m_ColorType));
    // Replaces the 0.8 that GetColor has set, so m_Transparency is the opacity itself: 1 is
    // opaque, 0.25 a quarter.
    color.alpha = m_Transparency;
    for (Image* image : m_BApplieAllChields ? GetGameObject().GetAllBelow<Image>(true) : GetGameObject().GetAll<Image>())
        image->SetColor(color);
}
