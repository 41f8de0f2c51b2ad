#pragma once

#include "engine/scenes/Component.h"

#include <string>
#include <string_view>

class SkinnedMeshRenderer;

// Writes a player's name and number on the shirt. Its object has two children with the pieces of cloth: the first for numbers
// of two digits, the second for one.
class ShirtName : public Component
{
    REFLECTED(ShirtName);

public:
    // Writes the last word of a full name, or what follows the first initial: there is room for ten letters and two digits. With
    // a longer number the shirt stays plain.
    void Write(std::string_view name, int number);
    void WriteSample();  // NAME and 00, for a jersey in a shop

    // Writes the team's three letters on its card.
    static void WriteCountry(SkinnedMeshRenderer& card, std::string_view abbreviation);

protected:
    void OnCreate() override;

private:
    SkinnedMeshRenderer* Choose(std::size_t digits) const;
    void                 WriteGlyphs(std::string_view word, const std::string& digits) const;

    std::string m_Name;
    int         m_Number = 0;
};
