#pragma once

#include "engine/animation/Rig.h"
#include "engine/animation/Timeline.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Plays a timeline with the objects below its own, or with others that are lent to it. It has the last word on their
// poses, after their own animators. It runs on game time: at time scale 0 it stands still and is playing all the same.
class Director : public Component
{
public:
    void                             SetTimeline(std::shared_ptr<Timeline> timeline);
    const std::shared_ptr<Timeline>& GetTimeline() const { return m_Timeline; }

    void Play();  // on from where it is; an ended one from its start
    void Pause();
    void Resume();  // only a paused one
    void Stop();    // back to the start; everything stays as it is seen

    // False once it is paused or has ended.
    bool GetIsPlaying() const { return m_Phase == Phase::Playing; }

    // A jump sends none of the signals on its way, and the next picture shows exactly that moment.
    void   SetSeconds(double seconds);
    double GetSeconds() const { return m_Seconds; }

    std::vector<std::string> GetTrackNames() const;
    GameObject*              GetBound(std::string_view track) const;
    void                     Bind(std::string_view track, GameObject* object);  // none: the track's own again

protected:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    REFLECTED(Director);

    enum class Phase { Stopped, Playing, Paused, Ended };

    // What is known of a track while it plays.
    struct Part
    {
        Handle<GameObject>                 bound;
        Handle<GameObject>                 shownObject;  // whom the rig moves
        std::unique_ptr<Rig>               rig;
        std::vector<std::shared_ptr<Clip>> clips;  // of the track's entries
        std::size_t                        entry = 0;
    };

    struct Signal
    {
        float       at    = 0;
        std::size_t track = 0;
        std::string method;
    };

    void        Advance(double seconds);
    void        Show();
    void        ShowClip(const TimelineTrack& track, Part& part, GameObject& object);
    void        ShowCut(const TimelineTrack& track, GameObject& object) const;
    GameObject* GetObject(std::size_t track) const;

    std::shared_ptr<Timeline> m_Timeline;
    bool                      m_PlaysWhenEnabled = false;

    std::vector<Part>   m_Parts;
    std::vector<Signal> m_Signals;  // of all tracks, by time
    Phase               m_Phase     = Phase::Stopped;
    double              m_Seconds   = 0;
    bool                m_IsCut     = true;  // the next picture shows exactly this moment
    bool                m_IsAtStart = true;  // signals at this very moment are still to come
    int                 m_JumpCount = 0;
};
