#include "tools/device/SoundSample.h"

#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "ui/animation/VFXManager.h"

REFLECT(SoundSample)
{
    METHOD(PlayFireSound);
    METHOD(PlayFireSoundWithAddComponenet);
    METHOD(OpenFilter);
    METHOD(Celebrate);
}

void SoundSample::PlayFireSound()
{
    SoundManager::Instance().PlayEventSound(SoundEventID::SFX_CrowdRoar);
}

void SoundSample::PlayFireSoundWithAddComponenet()
{
    SoundManager::Instance().PlayOneShotEventSound(SoundEventID::SFX_CrowdRoar);
}

void SoundSample::OpenFilter()
{
    constexpr float SecondsToOpen = 27.5f;

    SoundManager& sound = SoundManager::Instance();
    sound.PlayMainMenuSound();
    sound.SwitchSnapshot(SnapShotType::Pause, 0);
    sound.SwitchSnapshot(SnapShotType::Default, SecondsToOpen);
}

void SoundSample::Celebrate()
{
    VFXManager::Instance().PlayVFX(VFX_E::Six);
}
