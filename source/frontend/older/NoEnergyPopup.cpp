/*
 * Recolours the energy slots only in frames where the count differs from the one last shown.
 */
#include "frontend/older/NoEnergyPopup.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Graphic.h"
#include "user/profile/ChallengeEnergy.h"

REFLECT(NoEnergyPopup)
{
    FIELD(m_Slots);
}

namespace
{
constexpr Color FullSlot{ 0.18f, 0.722f, 0.447f, 1 };
constexpr Color EmptySlot{ 0, 0, 0, 0.45f };
}

void NoEnergyPopup::OnFrame()
{
    const int energy = ChallengeEnergy::Instance().GetCount();
    // Enabling resets the shown count to -1, so the first frame after it paints the slots.
    if (std::exchange(m_ShownEnergy, energy) == energy)
        return;
    for (std::size_t i = 0; i < m_Slots.size(); ++i)
        m_Slots[i].Get()->SetColor(static_cast<int>(i) < energy ? FullSlot : EmptySlot);
}
