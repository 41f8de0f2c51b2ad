#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/ball/BallContact.h"
#include "match/ball/SnickoRecordingData.h"
#include "presentation/reviews/DRSCameras.h"

class EdgeTrace;
class Text;

// Rocks the moment in which the ball passed the bat back and forth: first with the sound trace, then as the infrared picture.
class EdgeDetection : public Component
{
    REFLECTED(EdgeDetection);

public:
    // Of the match's ball. False if it has touched no bat, and didn't pass one closely on its way to the pad; or if nothing of
    // that was recorded.
    [[nodiscard]] bool TakeClip();
    Routine            Play(DRSCameras::DRSCameraTypes type);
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
    BallContact                              m_Contact;  // with the bat, or with the pad if it missed that
    bool                                     m_HasEdge    = false;
    bool                                     m_ReachesPad = false;  // the clip, not only the ball
    Vector3                                  m_BallShift  = Zero;

    // Places in m_Samples, and between them
    float m_First = 0, m_Touch = 0, m_Last = 0;
};
