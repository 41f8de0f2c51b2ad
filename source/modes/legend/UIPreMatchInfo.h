#pragma once

#include "setup/prematch/OpeningScreen.h"

class Toggle;

// Tells the story of one of the legend's innings before it begins, or goes on: where he stands, and what he has to do.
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
    Handle<Text>       m_TextCurrentScore;
    Handle<Text>       m_TextTargetScore;
    Handle<GameObject> m_ObjWatchAdPanel;  // gems for a video, if the box is ticked
    Handle<Toggle>     m_TickBox;
    Handle<Text>       m_GetGemsCountText;
};
