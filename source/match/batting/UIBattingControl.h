#pragma once

#include "core/defines/PlayDefines.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string_view>
#include <vector>

class Ball;
class BatsmanController;
class Image;
class SwipeArea;
class Text;
class TimingMeter;
class UiRect;

// The player's batting controls: first for the shot, then for the runs. They turn swipes, the stick, keys and the gamepad into
// commands, and show the state of BatsmanController.
//
// With swipes, the buttons choose the shot and the foot, and the swipe plays it. With the stick, they choose before the ball is
// bowled, and play afterwards. Keys and gamepads work with either scheme: arrows aim, and a shot key is like a button of the stick's.
class UIBattingControl : public Component
{
    REFLECTED(UIBattingControl);

public:
    // Indices are those of ShotType, ProShotType and BattingButton; 0 and 1 step to the left and to the right.
    void OnShotButtonClick(int shotType);
    void OnProShotButtonClick(int footType);
    void OnMoveButtonClick(int index);
    void OnRunButtonClick(int button);

    Defines::ShotType GetChosenShot() const { return m_CurrentShotType; }  // lit, and played by the next swipe

protected:
    void OnStart() override;
    void OnStep() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    static const BatsmanController* GetBatsmen();
    static bool                     GetIsBowled();
    void                            Reset();

    void  ReadInput();
    void  NoteAim();
    void  ReadSwipe();
    void  ReadShotKeys();
    void  ReadRunKeys();
    void  ChooseFoot(Defines::ProShotType foot);
    float GetStickDegrees() const;
    void  PlayShot(float screenDegrees, bool isFootButton = false);

    void             ShowShotButtons(bool isShown);
    void             ShowMoveButtons(const BatsmanController& batsmen, bool isShown);
    void             ShowRunButtons(const BatsmanController& batsmen, bool isShown);
    void             ShowMeter(const BatsmanController& batsmen, bool isInSight, bool isBatting);
    void             ShowTiming(const BatsmanController& batsmen, const Ball& ball, TimingMeter& meter) const;
    void             ShowConfidence(const BatsmanController& batsmen, bool isInSight);
    std::string_view GetAdvice(const BatsmanController& batsmen) const;

    Handle<GameObject>         m_ShotButtons, m_Stick, m_MoveButtons, m_StrikerHand;
    std::vector<Handle<Image>> m_Shots;  // by ShotType
    std::vector<Handle<Image>> m_Feet;   // by ProShotType
    Handle<GameObject>         m_StartRun, m_CancelRun, m_Dive;
    Handle<Text>               m_RunLabel;
    Handle<SwipeArea>          m_Swipes;
    Handle<TimingMeter>        m_TimingMeter;
    Handle<GameObject>         m_AdvicePanel, m_ConfidenceMeter;
    Handle<Text>               m_Advice, m_ConfidencePercent;
    Handle<UiRect>             m_ConfidenceBar;

    Vector2 m_Aim{ 0, 0 };   // of the stick, when it was last pushed
    double  m_AimedAt = -1;  // in real seconds

    Defines::ShotType    m_CurrentShotType    = Defines::ShotType::Push;
    Defines::ProShotType m_CurrentProShotType = Defines::ProShotType::Frontfoot;
    std::string_view     m_Explanation;             // of the button that was chosen last
    float                m_SecondsOffBat  = 0;      // since the ball left the batsman
    float                m_RefusalSeconds = 0;      // how much longer the last refusal is explained
    float                m_SecondsShown   = 0;      // since the shot buttons appeared
    float                m_SecondsToRun   = 0;      // since runs can be called
    bool                 m_UsesStick      = false;  // else the player swipes
    bool                 m_HasKeys        = false;  // arrow keys and sticks aim, instead of moving the focus
    bool                 m_HasShotKeys    = false;  // the last shot was picked with a key or a gamepad, not swiped
};
