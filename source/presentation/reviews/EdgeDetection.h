#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/ball/BallContact.h"
#include "match/ball/SnickoRecordingData.h"
#include "presentation/reviews/DRSCameras.h"

#include <functional>

class EdgeTrace;
class Text;

// Plays the moment in which the ball passed the bat back and forth: first with the sound trace, then as a thermal picture.
class EdgeDetection : public Component
{
    REFLECTED(EdgeDetection);

public:
    // Uses the recording of the match's ball. False if there is none, or if the ball neither touched the bat nor passed it
    // closely.
    [[nodiscard]] bool TakeClip();
    // Calls `onSeenTwice` when the ball has passed the bat forwards and backwards.
    Routine            Play(DRSCameras::DRSCameraTypes type, std::function<void()> onSeenTwice = {});
    void               Hide();

private:
    bool    FindTouch();
    bool    FindMiss();
    Routine AlignBall();
    Routine PlayPass(DRSCameras::DRSCameraTypes type, bool isForwards);
    void    Pose(float sample) const;
    void    ShowHeat(float sample) const;
    float   ToClipPart(float sample) const { return (sample - m_First) / (m_Last - m_First); }

    Handle<DRSCameras> m_DRSCamera;
    Handle<GameObject> m_PanelSnicko;
    Handle<Text>       m_MethodName;
    Handle<EdgeTrace>  m_Trace;
    Handle<GameObject> m_EdgeStatus;
    Handle<Text>       m_EdgeResult;

    std::vector<SnickoRecordingData::Sample> m_Samples;
    BallContact                              m_Contact;  // with the bat, or with the pad if the ball missed the bat
    bool                                     m_HasEdge    = false;
    bool                                     m_ReachesPad = false;  // the clip goes on until the ball reaches the pad
    Vector3                                  m_BallShift  = Zero;

    // Positions in m_Samples, which may be between two of them
    float m_First = 0, m_Touch = 0, m_Last = 0;
};
