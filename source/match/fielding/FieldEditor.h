#pragma once

#include "match/fielding/FieldLaws.h"
#include "match/fielding/FieldTable.h"

#include <string_view>

// A copy of the field that the player edits. The match's own field only changes when the result is confirmed.
class FieldEditor
{
public:
    struct Situation
    {
        PowerPlay            phase   = PowerPlay::None;
        bool                 isTest  = false;
        Defines::BatsmanHand striker = Defines::BatsmanHand::kRightHand;
    };

    FieldEditor(const FieldTable& table, const FieldSetting& field, const Situation& situation);

    const FieldSetting& GetField() const { return m_Field; }
    const Situation&    GetSituation() const { return m_Situation; }

    // Any text that is returned is a message for the player. `step` is 1 or -1.
    std::string_view StepMode(int step);
    void             StepType(int step);
    void             ChooseManual() { m_Field.category = FieldingMode::kManualFielding; }
    std::string_view Move(std::size_t fielder, FielderType place);  // with a message, the fielder has not moved

    Vector3 GetViewPoint(FielderType place) const { return m_Table->GetViewPoint(place, m_Situation.striker); }
    bool    GetIsFree(FielderType place) const;

    int  GetOutsideCircle() const;
    int  GetMostOutsideCircle() const;
    bool GetIsLawful(int mostOutsideCircle) const { return FindFieldFault(GetPlaces(), mostOutsideCircle) == FieldFault::None; }

private:
    void                 ChoosePreset(PresetFieldingMode mode, int type);
    std::vector<Vector3> GetPlaces() const;
    Vector3              GetPlace(FielderType place) const;

    const FieldTable* m_Table;
    FieldSetting      m_Field;
    Situation         m_Situation;
};
