#pragma once

#include "core/sound/SoundEventID.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

// Every control clicks by itself; one with this beside it has a sound of its own.
class UISoundHandler : public Component
{
    REFLECTED(UISoundHandler);

public:
    SoundEventID GetEventID() const { return m_EventID; }

private:
    SoundEventID m_EventID = SoundEventID::SFX_ButtonClick;
};

// Things in the scene, which are no controls, sound when a finger or the mouse lets go of them.
class ThreeDUISoundHandler : public Component, public PressListener
{
    REFLECTED(ThreeDUISoundHandler);

public:
    void OnPointerDown(const PointerEvent& /*event*/) override {}
    void OnPointerUp(const PointerEvent& event) override;

private:
    SoundEventID m_MainSoundName = SoundEventID::SFX_ButtonClick;
};
