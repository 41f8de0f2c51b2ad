/*
 * Gives each button of the scene a different look, once, when the view is initialized. A table of
 * small functions is matched by index with the buttons in m_Paints, so the order of the two
 * decides which button shows what.
 */
#include "tools/gallery/ButtonsView.h"

#include "engine/reflection/Reflect.h"
#include "ui/widgets/UIGenericButton.h"

REFLECT(ButtonsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Paints);
}

void ButtonsView::OnInitialize()
{
    // The lambdas capture nothing, so they convert to plain function pointers and the table can be
    // constexpr. An entry added in the middle moves the later looks on by one button.
    constexpr void (*Paints[])(UIGenericButton&) = {
        [](UIGenericButton& button) { button.SetUIButtonType("Select", ButtonType::BLUE); },
        [](UIGenericButton& button) { button.SetUIButtonType("Play", ButtonType::GREEN); },
        [](UIGenericButton& button) { button.SetUIButtonType("Cancel", ButtonType::LIGHTBLUE); },
        [](UIGenericButton& button) { button.SetUIButtonType("Locked", ButtonType::GRAY); },
        [](UIGenericButton& button) { button.SetIconandCountButton("Unlock", Wallet::Gems, "50", ButtonType::YELLOW); },
        [](UIGenericButton& button) { button.SetIconandCountButton("Rent", Wallet::Coins, "900", ButtonType::BLUE); },
        [](UIGenericButton& button) { button.SetUIButtonType("4.99", ItemType::IAP, Wallet::Coins); },
        [](UIGenericButton& button) { button.SetDefaultButtonAspiringIconButton("Hire", ButtonType::BLUE); },
        [](UIGenericButton& button) { button.SetAdButton("2/5", "", ButtonType::BLUE); },
        [](UIGenericButton& button) { button.SetAdButton("", "", ButtonType::BLUE); },
        [](UIGenericButton& button) { button.SetFreePrizeButton(false); },
        [](UIGenericButton& button) { button.SetFreePrizeButton(true); },
        [](UIGenericButton& button) { button.SetGreenTickButton("", 3); },
        [](UIGenericButton& button) { button.SetGreenTickButton("", 0); },
        [](UIGenericButton& button) { button.SetEquipUpdateButton("Equip", ButtonType::GREEN, true, 2); },
    };
    // The shorter list sets the end, so extra buttons keep the look they came with. An empty
    // handle leaves its look out without shifting the others.
    for (std::size_t i = 0; i < std::min(std::size(Paints), m_Paints.size()); ++i)
        if (UIGenericButton* button = m_Paints[i].Get())
            Paints[i](*button);
}
