#pragma once

#include "engine/scenes/Component.h"
#include "match/fielding/FieldTable.h"

// The field that is set. Before every ball it is laid out anew for whoever bats and bowls.
class PresetFieldingArrangement : public Component
{
    REFLECTED(PresetFieldingArrangement);

public:
    using PresetFieldingMode      = ::PresetFieldingMode;
    using FieldingArrangementData = ::FieldingArrangementData;

    void LoadGameMode();        // a match begins or goes on: as its innings has it
    void SetDefaultFielding();  // a new innings

    // `isAIPlay`: the innings remembers it.
    void SetFieldingArrangementOnGroundAndUi(int fieldingType, PresetFieldingMode fieldingMode, bool isAIPlay);
    void SetFieldingBasedOnBatsmanHand();  // before every ball

    // The player's, until he has aimed
    bool GetCanBeSet() const;
    void OnClickLeftOfFieldingMode() { Choose(-1, 0); }
    void OnClickRightOfFieldingMode() { Choose(1, 0); }
    void OnClickLeftOfFieldingType() { Choose(0, -1); }
    void OnClickRightOfFieldingType() { Choose(0, 1); }

    // The computer's fields. All of them do nothing while the player bowls.

    void changeFieldBasedOnRunrate();                                    // a new over, or a plan that didn't work
    void SetFieldingByAiBasedOnBatsmanShots(int runs, bool isBoundary);  // after a ball

    PresetFieldingMode GetFieldingMode() const { return m_iFieldingMode; }
    int                GetFieldingType() const { return m_iFieldingType; }

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void PlaceFielders();
    void Choose(int modeStep, int typeStep);

    FieldTable         m_FieldingArrangementData;
    PresetFieldingMode m_iFieldingMode = PresetFieldingMode::kFieldingAttacking;
    int                m_iFieldingType = 0;
    FieldOfNine        m_FielderTypes{};
    int                m_ScoringShots = 0;  // since the computer changed its field
    int                m_Over         = 0;
};
