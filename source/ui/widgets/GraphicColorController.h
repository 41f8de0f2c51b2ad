/*
 * Holds the palette as text codes, with an enum to choose from it and a component that applies the
 * choice. Code can pass a constant straight to GetColor, while GraphicColorApplier keeps a
 * ColorType and goes through GetColorCode first. A changed constant therefore reaches both ways;
 * BuyButton is apart, because its white stands in GetColorCode.
 */
#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string_view>

// The palette of colours for buttons, tabs and rows. Scene files and screens use their names.
class GraphicColorController
{
public:
    // A code is # and two hexadecimal digits each for red, green and blue: #1D1918 is 29, 25, 24.
    // None of them holds an opacity, so that comes from GetColor or its caller.
    static constexpr std::string_view ColorNormalButton         = "#1D1918";
    static constexpr std::string_view ColorAfterClickButton     = "#2CB26E";
    static constexpr std::string_view ColorTabDarkButton        = "#23262b";
    static constexpr std::string_view ColorTabLightButton       = "#4A535A";
    static constexpr std::string_view ColorButtonContentLight   = "#d2d6e0";
    static constexpr std::string_view ColorButtonContentDark    = "#35699F";
    static constexpr std::string_view ScreenTitleColor          = "#4A535A";
    static constexpr std::string_view ScreenHeaderColor1        = "#397880";
    static constexpr std::string_view ScreenHeaderColor2        = "#1B3854";
    static constexpr std::string_view ScreenContentColor        = "#bcf9fc";
    static constexpr std::string_view GradelColor               = "#2F92F1";
    static constexpr std::string_view ColorRowTapSelect         = "#2E6991";
    static constexpr std::string_view ColorRowTap1              = "#1D1918";
    static constexpr std::string_view ColorRowTap2              = "#21292F";
    static constexpr std::string_view InAppItemColor            = "#272120";
    static constexpr float            ImageTransparancy         = 0.78f;  // for tabs and rows
    static constexpr std::string_view SpecialButtonColor        = "#2eb872";
    static constexpr std::string_view ButtonColor2              = "#1C3B53";
    static constexpr std::string_view AuctionTutorialPanelColor = "#397880";

    // ColorAfterClickButton has no entry, so GraphicColorApplier can't choose it.
    enum class ColorType {
        ColorNormalButton,
        ColorTabDarkButton,
        ColorTabLightButton,
        ColorButtonContentLight,
        ColorButtonContentDark,
        ScreenTitleColor,
        ScreenHeaderColor1,
        ScreenContentColor,
        GradelColor,
        GameBarDarkColor,
        GameBarLightColor,
        InAppItemColor,
        ScreenHeaderColor2,
        SpecialButtonColor,
        ButtonColor2,
        AuctionTutorialPanelColor,
        BuyButton,
        RowSelectionColor,
    };

    // The view points at a string literal, so it stays valid after the call.
    static std::string_view GetColorCode(ColorType type);

    // With an opacity of 80 %, because the background is dark, unless `keepsAlpha` is set.
    static Color GetColor(std::string_view code, bool keepsAlpha = false);
};

// Colours its image, or all images below it, with a colour of the palette.
class GraphicColorApplier : public Component
{
    REFLECTED(GraphicColorApplier);

protected:
    void OnCreate() override;

private:
    GraphicColorController::ColorType m_ColorType         = GraphicColorController::ColorType::ColorNormalButton;
    // Decides which images OnCreate looks up: those of this object, or those GetAllBelow finds.
    bool                              m_BApplieAllChields = false;
    // The opacity that OnCreate sets, from 0 for invisible to 1 for opaque.
    float                             m_Transparency      = 1;
};
