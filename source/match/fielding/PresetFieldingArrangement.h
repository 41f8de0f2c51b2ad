#pragma once

#include "engine/scenes/Component.h"
#include "match/fielding/FieldEditor.h"

class MatchInfo;
struct BallScored;
struct FieldCommand;

// Whether the player may change the field now, or why not.
enum class FieldAccess {
    Granted,
    Closed,       // the player is batting, or the ball is on its way
    NotHisField,  // another player of his side is bowling
    FreeHit,      // after a no-ball with the same batsman on strike, the field must stay
    OutOfTime     // online, each over has a limited time for it
};

// Keeps the current field. The innings stores it, and before every ball it is adapted to the striker and the bowler. A player
// changes it with a FieldCommand; the computer's changes are decided here.
class PresetFieldingArrangement : public Component
{
    REFLECTED(PresetFieldingArrangement);

public:
    const FieldSetting&    GetField() const { return m_Field; }
    const FieldTable&      GetTable() const { return m_FieldingArrangementData; }
    FieldEditor::Situation GetSituation() const;
    FieldAccess            GetAccess() const;
    bool                   isOutOfTime = false;

    // Every change goes through this: it stores the field in the innings, and places the fielders. The field must be valid.
    void SetField(const FieldSetting& field);
    void SetFieldingArrangementOnGroundAndUi(int fieldingType, PresetFieldingMode fieldingMode);  // a preset, if it exists

    void SetDefaultFielding();             // for a new innings
    void SetFieldingBasedOnBatsmanHand();  // before every ball; also applies a change that the computer has planned
    void PlaceFielders();

protected:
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
    int          m_ScoringShots = 0;      // since the computer last changed the field
    bool         m_IsFreeHit    = false;  // for the ball in play
    bool         m_IsBallArmed  = false;  // the next ball is armed, and the run-up has not begun
    bool         m_IsFirstBall  = true;   // since the match was opened: after a resume, no field is known that could change
};
