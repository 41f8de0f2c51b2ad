/*
 * Holds one field while it is edited. Stepping the mode or type replaces the whole field with a
 * preset, while a move changes a single place of a manual field and must first pass the laws. The
 * returned text is the message to show, empty when there is none.
 */
#include "match/fielding/FieldEditor.h"

#include "match/fielding/FieldChoice.h"

#include <algorithm>

namespace
{
std::string_view GetRefusal(FieldFault fault, PowerPlay phase)
{
    switch (fault)
    {
    case FieldFault::OutsideCircle:
        return phase == PowerPlay::First ? "MAXIMUM OF 2 FIELDERS ALLOWED OUTSIDE THE INNER CIRCLE IN POWERPLAY."
                                         : "MAXIMUM ALLOWED PLAYERS ALREADY OUTSIDE THE INNER CIRCLE.";
    case FieldFault::OneSided: return "MINIMUM OF 2 FIELDERS SHOULD BE PLACED ON ONE SIDE OF THE PITCH";
    case FieldFault::BehindSquare: return "NO MORE THAN TWO FIELDERS ARE ALLOWED BEHIND THE SQUARE ON THE LEG SIDE.";
    case FieldFault::None: break;
    }
    return {};
}
}

FieldEditor::FieldEditor(const FieldTable& table, const FieldSetting& field, const Situation& situation)
    : m_Table(&table)
    , m_Field(field)
    , m_Situation(situation)
{}

std::string_view FieldEditor::StepMode(int step)
{
    // A Test counts as the last phase, so its modes go round in full. The type goes back to 0,
    // which is in range for each mode.
    ChoosePreset(GetNextMode(m_Field.mode, m_Situation.isTest ? PowerPlay::Last : m_Situation.phase, step), 0);
    return m_Situation.phase == PowerPlay::First ? "YOU CAN'T CHANGE FIELD MODE DURING POWERPLAY" : "";
}

void FieldEditor::StepType(int step)
{
    ChoosePreset(m_Field.mode, GetNextType(m_Field.mode, m_Field.type, step));
}

void FieldEditor::ChoosePreset(PresetFieldingMode mode, int type)
{
    // A preset that the table lacks leaves the field as it was.
    m_Field = m_Table->GetPreset(mode, type).value_or(m_Field);
}

std::string_view FieldEditor::Move(std::size_t fielder, FielderType place)
{
    // Ignored without a message, as is a move to the fielder's own place, which counts as taken.
    if (!m_Field.GetIsManual() || !GetIsFree(place))
        return {};
    // Checked before the place is stored, so a refused move changes nothing.
    const FieldFault fault = FindMoveFault(GetPlaces(), fielder, GetPlace(place), GetMostOutsideCircle());
    if (fault == FieldFault::None)
        m_Field.places.at(fielder) = place;
    return GetRefusal(fault, m_Situation.phase);
}

bool FieldEditor::GetIsFree(FielderType place) const
{
    return std::ranges::count(m_Field.places, place) == 0;
}

int FieldEditor::GetOutsideCircle() const
{
    return static_cast<int>(std::ranges::count_if(GetPlaces(), std::not_fn(&GetIsInCircle)));
}

// In matches without powerplay phases, the player can't move more fielders outside the circle.
int FieldEditor::GetMostOutsideCircle() const
{
    // The :: reaches the free function; without it the name would find this method, which takes no
    // phase.
    return m_Situation.phase == PowerPlay::None && !m_Situation.isTest ? 0 : ::GetMostOutsideCircle(m_Situation.phase);
}

// The laws are checked with the places for a right-handed striker, whoever bats or bowls.
Vector3 FieldEditor::GetPlace(FielderType place) const
{
    return m_Table->GetPlace(place, Defines::BatsmanHand::kRightHand, false);
}

std::vector<Vector3> FieldEditor::GetPlaces() const
{
    // Keeps the order of m_Field.places, so a fielder's index means the same player in both lists.
    std::vector<Vector3> places;
    for (const FielderType place : m_Field.places)
        places.push_back(GetPlace(place));
    return places;
}
