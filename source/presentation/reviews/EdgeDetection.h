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
    // False if the match's ball has touched no bat, or nothing of that was recorded.
    [[nodiscard]] bool TakeClip();
    Routine            Play(DRSCameras::DRSCameraTypes type);
    void               Hide();

private:
    Routine AlignBall();
    Routine PlayPass(DRSCameras::DRSCameraTypes type, bool isForwards);
    void    Pose(float sample) const;
    void    ShowHeat(bool isTouched) const;
    float   ToClipPart(float sample) const { return (sample - m_First) / (m_Last - m_First); }

    Handle<DRSCameras> m_DRSCamera;
    Handle<GameObject> m_PanelSnicko;
    Handle<Text>       m_MethodName;
    Handle<EdgeTrace>  m_Trace;
    Handle<GameObject> m_EdgeStatus;

    std::vector<SnickoRecordingData::Sample> m_Samples;
    BallContact                              m_Contact;
    Vector3                                  m_BallShift = Zero;

    // Places in m_Samples, and between them
    float m_First = 0, m_Touch = 0, m_Last = 0;
};
