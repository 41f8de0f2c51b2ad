#pragma once

#include "engine/Handle.h"
#include "match/gameplay/Stages.h"
#include "setup/prematch/OpeningScreen.h"

class Text;

// The teams, the ground and the conditions. Who has just chosen them isn't kept waiting: only online matches and saved
// highlights show them.
class UIMatchDetails : public OpeningScreen
{
    REFLECTED(UIMatchDetails);

protected:
    Stage GetStage() const override { return Stage::Details; }
    bool  GetIsDue() const override;
    void  OnShow() override;

private:
    Handle<Text> m_PitchText;
    Handle<Text> m_TimeOfDayText;
    Handle<Text> m_DifficultyText;
    Handle<Text> m_OversText;

    Handle<GameObject> m_Difficulty;  // the whole box: between people there is none
};
