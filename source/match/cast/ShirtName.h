#pragma once

#include "engine/scenes/Component.h"

#include <string>
#include <string_view>

class SkinnedMeshRenderer;

// Writes a player's name and number on his back. Its object has two children with the pieces for it: the first with two
// digits, the second with one.
class ShirtName : public Component
{
    REFLECTED(ShirtName);

public:
    // Of a whole name it takes the last word, or what follows the first initial.
    void Write(std::string_view name, int number);

    // The three letters of his team, on their card.
    static void WriteCountry(SkinnedMeshRenderer& card, std::string_view abbreviation);

protected:
    void OnCreate() override;

private:
    SkinnedMeshRenderer* Choose(bool hasTwoDigits) const;

    std::string m_Name;
    int         m_Number = 0;
};
