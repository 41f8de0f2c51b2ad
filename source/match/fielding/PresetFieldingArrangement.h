#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "match/fielding/FielderType.h"
#include "match/fielding/PresetFieldingMode.h"

#include <array>

// The field that is set: nine places, from a preset or by hand. Before every ball it is laid out anew for whoever bats and
// bowls.
class PresetFieldingArrangement : public Component
{
    REFLECTED(PresetFieldingArrangement);

public:
    using PresetFieldingMode = ::PresetFieldingMode;

    enum class FieldingMode { kPresetFielding, kManualFielding };

    static constexpr int kNumberOfFilder = 9;

    // A match begins or goes on, and a new innings

    void LoadGameMode();
    void ResetVariables(bool isChangeInning);
    void SetDefaultFielding();

    // `isAIPlay`: the fielders go there, and the innings remembers it.
    void SetFieldingArrangementOnGroundAndUi(int fieldingType, PresetFieldingMode fieldingMode, bool isAIPlay,
                                             bool bSetAccourdingToHand);
    void SetFieldingBasedOnBatsmanHand();  // before every ball

    // The computer's fields. Each does nothing unless it is the player who bats.

    void changeFieldBasedOnRunrate();
    void changeFieldingForBounceBall() { changeFieldBasedOnRunrate(); }
    void SetFieldingByAiBasedOnBatsmanShots(Vector3 ballPosition, float shotAngle, bool isBoundary);
    void ResetBoundarySequence(bool bIsAllSet);

    PresetFieldingMode GetFieldingMode() const { return m_iFieldingMode; }
    int                GetFieldingType() const { return m_iFieldingType; }
    FieldingMode       GetFieldingCategary() const { return iCurrentFieldingCategary; }

private:
    PresetFieldingMode m_iFieldingMode          = PresetFieldingMode::kFieldingAttacking;
    int                m_iFieldingType          = 0;
    FieldingMode       iCurrentFieldingCategary = FieldingMode::kPresetFielding;

    std::array<FielderType, kNumberOfFilder> m_FielderTypes{};
};
