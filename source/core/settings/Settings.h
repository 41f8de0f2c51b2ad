#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Listeners.h"

// Saved by number. The joystick has controls of its own; the other three are variants of swiping.
enum class ControlScheme { Joystick, LegacySwipe, ProJoystick, ClassicSwipe };

enum class CommentaryLanguage { English, Hindi };  // saved by number

// The player's settings on this device. Read them when needed, don't keep copies.
namespace Settings
{
enum class Switch {
    Sound,
    Music,
    Commentary,
    TimingMeter,
    PitchCursor,
    BallTrail,
    BallType,  // the name of the delivery
    GreenBar,
    Tutorial,   // hints during a match
    Vibration,  // of phones and gamepads: a second key for one of them could contradict it
    Count
};

// After any setting has changed.
inline Listeners<> onChanged;

bool GetIsOn(Switch setting);
void SetIsOn(Switch setting, bool isOn);

ControlScheme GetControlScheme();
void          SetControlScheme(ControlScheme scheme);
inline bool   GetIsSwipeControl()
{
    return GetControlScheme() != ControlScheme::Joystick;
}

// The settings button has a mark until a player who was switched to swipe controls opens their panel.
bool GetHasUnseenControls();
void MarkControlsAsSeen();

CommentaryLanguage GetCommentaryLanguage();
void               SetCommentaryLanguage(CommentaryLanguage language);

// The batting camera is part of the player's profile: see user/profile/ProCamera.h.
BowlingCam GetBowlingCam();
void       SetBowlingCam(BowlingCam camera);

// None until the player chooses a level: the recommended one is used.
QualityLevel GetChosenQuality();
void         SetChosenQuality(QualityLevel level);
}
