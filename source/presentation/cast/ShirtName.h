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
    void Write(std::string_view name, int number);

protected:
    void OnCreate() override;

private:
    // Ten letters with the name in their middle.
    static std::string   Center(std::string_view name);
    SkinnedMeshRenderer* Choose(bool hasTwoDigits) const;

    std::string m_Name;
    int         m_Number = 0;
};
