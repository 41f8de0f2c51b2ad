#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"

#include <vector>

class Component;
class GameObject;
class GamePlayController;

// Parts of the match scene that can be hidden. Combine them with |.
enum class Sight : unsigned {
    None          = 0,
    Striker       = 1 << 0,
    NonStriker    = 1 << 1,
    Bowler        = 1 << 2,
    Keeper        = 1 << 3,
    CloseFielders = 1 << 4,  // at short leg and silly point
    OtherFielders = 1 << 5,
    Umpires       = 1 << 6,
    PitchCursor   = 1 << 7,
    Controls      = 1 << 8,  // of batting and bowling
    ScoreBar      = 1 << 9,
    Panels        = 1 << 10,  // buffs and objectives
    PauseButton   = 1 << 11,
    Notices       = 1 << 12,  // the distance of a six, texts on the ground
    FieldMap      = 1 << 13,
    LiveBadge     = 1 << 14,

    Batsmen    = Striker | NonStriker,
    Fielders   = CloseFielders | OtherFielders,
    Characters = Batsmen | Bowler | Keeper | Fielders | Umpires,

    // What is hidden in each situation
    ForTimeline     = Controls | ScoreBar | Panels | PauseButton | Notices,
    ForFillUpCams   = ForTimeline | PitchCursor | FieldMap,
    ForCutScenes    = ForFillUpCams | Characters,
    ForFieldSetting = Batsmen | Bowler | PitchCursor | Keeper | Umpires | LiveBadge
};

constexpr Sight operator|(Sight a, Sight b)
{
    return static_cast<Sight>(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}

// The only class that hides things during a match. It switches off renderers and HUD objects, never controllers or animators,
// and restores exactly those. A part stays hidden while any requester wants it hidden.
class MatchVisibility
{
public:
    explicit MatchVisibility(const GamePlayController& play)
        : m_Play(play)
    {}

    // Replaces the earlier request of `requester`. All requests end when the actors are placed for the next ball.
    void Hide(const Object& requester, Sight parts);
    void Restore(const Object& requester) { Hide(requester, Sight::None); }
    void RestoreAll();

    // Adds a HUD object that is deactivated while its part is hidden. Classes that draw themselves use GetIsHidden instead.
    void        Attach(Sight part, GameObject& object);
    bool        GetIsHidden(Sight anyOf) const;
    Listeners<> onChanged;

private:
    struct Request
    {
        ObjectId requester;
        Sight    parts;
    };
    struct Attachment
    {
        Sight              part;
        Handle<GameObject> object;
        bool               isHeld = false;  // deactivated by this class
    };

    void Update();
    void HideModels();
    void HideModel(Sight part, const GameObject* model);

    const GamePlayController&      m_Play;
    std::vector<Request>           m_Requests;
    std::vector<Attachment>        m_Attachments;
    std::vector<Handle<Component>> m_HiddenRenderers;
};
