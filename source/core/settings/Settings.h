#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Listeners.h"

// Saved by number. Only the joystick plays differently: the other three are all swipe controls.
enum class ControlScheme { Joystick, LegacySwipe, ProJoystick, ClassicSwipe };

enum class CommentaryLanguage { English, Hindi };  // saved by number

// What the player has chosen in the settings, kept on this device. Read a setting where it is needed; don't keep a copy.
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
    Tutorial,  // hints during a match
    Vibration,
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

// A player who was given swipe controls and has never opened their panel is pointed to it by a mark.
bool GetHasUnseenControls();
void MarkControlsAsSeen();

CommentaryLanguage GetCommentaryLanguage();
void               SetCommentaryLanguage(CommentaryLanguage language);

// The batting camera is part of the player's profile: see user/profile/ProCamera.h.
BowlingCam GetBowlingCam();
void       SetBowlingCam(BowlingCam camera);

// None until the player chooses: the device's recommended level holds.
QualityLevel GetChosenQuality();
void         SetChosenQuality(QualityLevel level);
}
