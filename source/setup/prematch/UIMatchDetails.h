#pragma once

#include "engine/Handle.h"
#include "match/gameplay/Stages.h"
#include "setup/prematch/OpeningScreen.h"

class Text;

// Shows the teams, the ground and the conditions. Only for online matches and saved highlights, because in others the player
// has just chosen them.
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

    Handle<GameObject> m_Difficulty;  // the whole box is hidden online
};
