#pragma once

#include "core/sound/SoundEventID.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

// Replaces the standard click of the control beside it with another sound. It sounds when the press is completed, as that is
// the same for touch, keys and gamepad; a finger that only scrolls the list is silent.
class UISoundHandler : public Component
{
    REFLECTED(UISoundHandler);

public:
    SoundEventID GetEventID() const { return m_EventID; }

private:
    SoundEventID m_EventID = SoundEventID::SFX_ButtonClick;
};

// Plays a sound when an object of the 3D scene is released.
class ThreeDUISoundHandler : public Component, public PressListener
{
    REFLECTED(ThreeDUISoundHandler);

public:
    void OnPointerDown(const PointerEvent& /*event*/) override {}
    void OnPointerUp(const PointerEvent& event) override;

private:
    SoundEventID m_MainSoundName = SoundEventID::SFX_ButtonClick;
};
