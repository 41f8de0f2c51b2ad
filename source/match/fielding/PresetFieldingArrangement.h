#pragma once

#include "engine/scenes/Component.h"
#include "match/fielding/FieldEditor.h"

class MatchInfo;
struct BallScored;
struct FieldCommand;

// Whether the person who fields may change the field now.
enum class FieldAccess {
    Granted,
    Closed,       // he is batting, or the ball is on its way
    NotHisField,  // a partner is bowling
    FreeHit,      // and the same batsman is on strike
    OutOfTime     // online each over has only so much
};

// The field that is set. The innings keeps it, and before every ball it is laid out for that ball's striker and bowler. A person
// changes it with a FieldCommand; the computer's changes are decided here.
class PresetFieldingArrangement : public Component
{
    REFLECTED(PresetFieldingArrangement);

public:
    using PresetFieldingMode      = ::PresetFieldingMode;
    using FieldingArrangementData = ::FieldingArrangementData;

    const FieldSetting&    GetField() const { return m_Field; }
    const FieldTable&      GetTable() const { return m_FieldingArrangementData; }
    FieldEditor::Situation GetSituation() const;
    FieldAccess            GetAccess() const;
    bool                   isOutOfTime = false;

    // The one setter: the innings remembers the field, and the fielders take their places. It must be valid.
    void SetField(const FieldSetting& field);
    void SetFieldingArrangementOnGroundAndUi(int fieldingType, PresetFieldingMode fieldingMode);  // a preset, if it exists

    void SetDefaultFielding();             // a new innings
    void SetFieldingBasedOnBatsmanHand();  // before every ball, with any change that the computer has in mind
    void PlaceFielders();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void LoadGameMode();
    bool OnFieldCommand(const FieldCommand& command);
    bool GetIsLawful(const FieldSetting& field) const;

    void OnBallScored(const BallScored& ball);
    void MakeComputersChanges(MatchInfo& match);
    void SetFieldByConfidence(MatchInfo& match);
    void changeFieldBasedOnRunrate(const MatchInfo& match);

    FieldTable   m_FieldingArrangementData;
    FieldSetting m_Field;
    int          m_ScoringShots = 0;      // since the computer changed its field
    bool         m_IsFreeHit    = false;  // the ball in play
    bool         m_IsBallArmed  = false;  // and the run-up has not begun
};
