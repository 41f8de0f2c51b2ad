#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/gameplay/Stages.h"

class CaptionView;
class ModelPicture;
class Text;

// Counts down to the first ball of an online match, and presents the leading players of both sides in turn. A step of
// Stage::Arm.
class UiCountDown : public Component
{
    REFLECTED(UiCountDown);

public:
    void startCountDown(Resume done);
    bool GetHasCounted() const { return m_HasCounted; }  // in this match
    void Skip() { OnShowNum(End); }

    // 0 is the first call, odd numbers show players of the bowling side, even ones of the batting side.
    static constexpr int GameOn = -1, End = -2;
    void                 OnShowNum(int num);

protected:
    void OnFrame() override;

private:
    Routine Run();
    void    PoseFor(int step);

    Handle<Text>        m_Countdown;
    Handle<CaptionView> m_Player;
    Handle<GameObject>  m_SkipButton;  // appears after the first call
    Resume              m_Done;
    bool                m_HasCounted = false;

    std::vector<Handle<ModelPicture>> m_Poses;  // of a batsman and a bowler: each is taken while the other is in sight
};
