/*
 * Lets the player pick a role first and then four choices, which arrows step through in circles.
 * m_Indices holds the places in NetsChoices while the screen is open; confirming turns them into
 * enumeration values in the static s_Chosen and hides the screen. The next time it is enabled, it
 * starts from s_Chosen.
 */
#include "frontend/older/UINetsMatchSettings.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"

REFLECT(UINetsMatchSettings)
{
    FIELD(m_UserTypeSelection);
    FIELD(m_Choices);
    FIELD(m_Texts);
    METHOD(OnButtonClick);
    METHOD(OnRightArrowClicked);
    METHOD(OnLeftArrowClicked);
}

namespace
{
// In the order of their enumerations, which start with "none", except for the side
const std::array<std::vector<std::string_view>, 4> NetsChoices{ {
    { "RIGHT HAND", "LEFT HAND" },
    { "FAST", "FAST MEDIUM", "MEDIUM", "OFF SPIN", "LEG SPIN" },
    { "RIGHT", "LEFT" },
    { "AROUND", "OVER" },
} };
}

void UINetsMatchSettings::OnEnable()
{
    SetShown(m_UserTypeSelection, true);
    SetShown(m_Choices, false);
    // Hand, type and arm lie one above their place in the lists, the side does not; OnButtonClick
    // adds the same 1 back.
    if (s_Chosen)
        m_Indices = { static_cast<int>(s_Chosen->batsmanType) - 1, static_cast<int>(s_Chosen->bowlerType) - 1,
                      static_cast<int>(s_Chosen->bowlerArm) - 1, static_cast<int>(s_Chosen->bowlingside) };
    ShowChoices();
}

void UINetsMatchSettings::ShowChoices()
{
    for (std::size_t i = 0; i < m_Texts.size(); ++i)
        SetWords(m_Texts[i], NetsChoices[i][static_cast<std::size_t>(m_Indices[i])]);
}

void UINetsMatchSettings::Step(int group, int by)
{
    const auto place = static_cast<std::size_t>(group);
    const int  count = static_cast<int>(NetsChoices[place].size());
    // Adding count keeps the remainder from going negative: left from the first of five bowler
    // types gives (0 - 1 + 5) % 5 = 4, the last one.
    m_Indices[place] = (m_Indices[place] + by + count) % count;
    ShowChoices();
}

void UINetsMatchSettings::OnButtonClick(int button)
{
    if (button != 0)
    {
        m_IsUserBatting = button == 1;
        SetShown(m_UserTypeSelection, false);
        SetShown(m_Choices, true);
        return;
    }
    s_Chosen = Settings{ m_IsUserBatting, static_cast<Defines::BatsmanHand>(m_Indices[0] + 1),
                         static_cast<Defines::BowlerType>(m_Indices[1] + 1), static_cast<Defines::BowlerArm>(m_Indices[2] + 1),
                         static_cast<BowlingSide>(m_Indices[3]) };
    GetGameObject().SetActive(false);
}
