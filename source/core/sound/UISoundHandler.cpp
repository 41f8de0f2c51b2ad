/*
 * Plays the configured sound when a 3D object is released, and registers both handlers' sound
 * fields for reflection.
 */
#include "core/sound/UISoundHandler.h"

#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"

REFLECT(UISoundHandler)
{
    FIELD(m_EventID);
}

REFLECT(ThreeDUISoundHandler)
{
    FIELD(m_MainSoundName);
}

void ThreeDUISoundHandler::OnPointerUp(const PointerEvent& /*event*/)
{
    SoundManager::Instance().PlayOneShotEventSound(m_MainSoundName);
}
