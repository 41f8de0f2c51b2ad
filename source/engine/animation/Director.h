#pragma once

#include "engine/Listeners.h"
#include "engine/animation/ActorLoan.h"
#include "engine/animation/Rig.h"
#include "engine/animation/Timeline.h"
#include "engine/scenes/Component.h"

#include <limits>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class VirtualCamera;

// Plays a timeline with the objects below its own, or with others that are lent to it, and films it with the main camera. Its
// poses override all others. It uses game time: at time scale 0 it stops, but still counts as playing.
//
//     director.SetTimeline(Resources::Get().Load<Timeline>("CutScenes/Toss"));
//     director.Lend("umpire", umpireModel);
//     director.onEnded.Add(this, &Toss::OnSceneEnded);  // which calls SetTimeline(nullptr) to give everything back
//     director.Play();
class Director : public Component
{
public:
    // Returns lent objects and removes the props of the last timeline. Null does only that.
    void                             SetTimeline(std::shared_ptr<Timeline> timeline);
    const std::shared_ptr<Timeline>& GetTimeline() const { return m_Timeline; }

    // Mirrors the whole timeline: places, clips, props and shots.
    void SetMirrored(bool isMirrored) { m_IsMirrored = isMirrored; }
    bool GetIsMirrored() const { return m_IsMirrored; }

    void SetTake(int take) { m_Take = take; }  // which of the timeline's takes is shown; by default the first

    void Play();                               // continues, or restarts after the end
    void PlayPart(double from, double until);  // ends with the last picture before `until`, where another shot may begin
    void Pause();                              // the actors wait, with the loops that the timeline has for this time
    void Resume();                             // only after Pause
    void Stop();                               // back to the start; the visible picture stays

    // Of several directors in a scene, only one may film.
    void SetFilms(bool isFilming);

    // False while paused and after the end.
    bool GetIsPlaying() const { return m_Phase == Phase::Playing; }
    bool GetIsPaused() const { return m_Phase == Phase::Paused; }

    // Jumps without calling the signals in between. The next picture shows exactly this time.
    void   SetSeconds(double seconds);
    bool   JumpTo(const std::string& mark);  // false if the timeline has no such mark
    double GetSeconds() const { return m_Seconds; }
    double GetEndOfShot(int number) const;  // from 1, in this take; by default the timeline's end

    std::vector<std::string> GetTrackNames() const;
    GameObject*              GetBound(std::string_view track) const;
    void                     Bind(std::string_view track, GameObject* object);  // null restores the track's own object
    void                     Lend(std::string_view track, GameObject& actor);   // binds it as an ActorLoan

    // Whether actors would walk through somebody at this place, or he would hide a shot.
    bool GetIsInTheWay(Vector3 worldPlace) const;

    Listeners<const TimelineSignal&> onSignal;  // after the signal's method was called
    Listeners<>                      onEnded;   // the last picture stays visible until the timeline is replaced

protected:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    REFLECTED(Director);

    static constexpr double Forever = std::numeric_limits<double>::max();

    enum class Phase { Stopped, Playing, Paused, Ended };

    // The state of a track.
    struct Part
    {
        Handle<GameObject>         bound;
        Handle<GameObject>         made;         // a prop or spot
        Handle<GameObject>         shownObject;  // the object that the rig moves
        Handle<GameObject>         neck, head;
        Quaternion                 neckInClip = NoRotation, headInClip = NoRotation;  // before they turn to something
        std::unique_ptr<ActorLoan> loan;
        std::unique_ptr<Rig>       rig;

        std::map<const TimelineClip*, std::shared_ptr<Clip>> clips;  // of the track's entries
        const TimelineClip*                                  entry = nullptr;
    };

    struct Signal
    {
        TimelineSignal signal;
        std::size_t    track = 0;
    };

    void  Clear();
    Part  MakePart(const TimelineTrack& track);
    Part* FindPart(std::string_view track);
    void  Advance(double seconds);
    void  Send(const Signal& signal);

    // Director.Showing.cpp
    void    Show();
    void    Place(GameObject& object, Vector3 position, float yawDegrees) const;
    void    ShowPlace(const std::vector<TimelinePlace>& places, GameObject& object) const;
    void    ShowClip(const TimelineTrack& track, Part& part, GameObject& object);
    void    StartBlend(Part& part, float seconds) const;
    void    MakeRig(const TimelineTrack& track, Part& part, GameObject& object) const;
    void    ShowLook(const TimelineTrack& track, Part& part);
    void    TurnHead(const Part& part, const std::string& track, float weight);
    void    ShowCut(const TimelineTrack& track, GameObject& object) const;
    void    ShowShot();
    Vector3 ToWorld(Vector3 place) const;

    GameObject*         GetObject(std::size_t track) const;
    const TimelineClip* FindClip(const TimelineTrack& track) const;

    std::shared_ptr<Timeline> m_Timeline;
    bool                      m_PlaysWhenEnabled = false;
    bool                      m_IsMirrored       = false;
    bool                      m_Films            = true;
    int                       m_Take             = 0;

    std::vector<Part>     m_Parts;
    std::vector<Signal>   m_Signals;  // of all tracks, by time
    std::size_t           m_NextSignal = 0;
    Handle<VirtualCamera> m_Camera;
    Phase                 m_Phase         = Phase::Stopped;
    double                m_Seconds       = 0;
    double                m_Until         = Forever;
    float                 m_PausedSeconds = 0;     // total length of all pauses
    bool                  m_IsCut         = true;  // the next picture must show exactly this time
    int                   m_JumpCount     = 0;
};
