#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class ChoiceRow;
class GamePlayController;
class ModelPicture;
class Text;

// The menu of the nets: bat or bowl, and against which kind of player. It starts the practice, and returns when that is paused.
class UINetsMenu : public Component
{
    REFLECTED(UINetsMenu);

public:
    // The chosen options, numbered from 0 as on the screen.
    struct Choices
    {
        bool isBatting   = true;
        int  batsmanHand = 0;  // right, left
        int  bowlerType  = 0;  // fast, medium, off spin, leg spin
        int  bowlerHand  = 0;  // right, left
        int  bowlerSide  = 0;  // over, round the wicket
    };

protected:
    void OnStart() override;
    void OnStep() override;
    void OnFrame() override;

private:
    void OnBat() { Choose(true); }
    void OnBowl() { Choose(false); }
    void OnBack();
    void OnPlay();
    void OnPause();

    void Choose(bool isBatting);
    void ShowMenu(bool isShown);
    void ReportPractice() const;
    void OnBallReleased();
    void EndBall();

    Handle<GameObject>   m_Menu;
    Handle<GameObject>   m_PauseButton;
    Handle<GameObject>   m_BatMark, m_BowlMark;
    Handle<ModelPicture> m_BatModels, m_BowlModels;
    Handle<ChoiceRow>    m_Hand, m_Type, m_Arm, m_Side;

    Choices m_Choices;
    bool    m_IsMenuShown = true;
};
