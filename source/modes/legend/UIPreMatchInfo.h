#pragma once

#include "setup/prematch/OpeningScreen.h"

class Toggle;

// Shown before one of the legend's innings begins or is resumed: its story, his score, and what he has to do.
class UIPreMatchInfo : public OpeningScreen
{
    REFLECTED(UIPreMatchInfo);

protected:
    void  OnShow() override;
    Stage GetStage() const override { return Stage::Entry; }
    bool  GetIsDue() const override;

private:
    void OnPlay();
    void GoToGamePlay();

    Handle<Text>       m_TextMatchName;
    Handle<Text>       m_TextStadiumName;
    Handle<Text>       m_TextDate;
    Handle<Text>       m_TextMatchInfo;
    Handle<Text>       m_TextScoreTeamName;
    Handle<Text>       m_TextCurrentScore;
    Handle<Text>       m_TextTargetScore;
    Handle<GameObject> m_ObjWatchAdPanel;  // gems for a video, if the box is ticked
    Handle<Toggle>     m_TickBox;
    Handle<Text>       m_GetGemsCountText;
};
