/*
 * Passes a sound and its delay to SoundManager, provided that both the manager and a
 * GamePlayController already exist.
 */
#include "match/fielding/FieldingSounds.h"

#include "core/sound/SoundManager.h"
#include "match/gameplay/GamePlayController.h"

void PlayFieldSound(SoundEventID sound, float delaySeconds)
{
    const GamePlayController* play = GamePlayController::Instance();
    if (SoundManager::IsIntanceCreated() && play && !play->GetIsReplay())
        SoundManager::Instance().PlayGameSFX(sound, delaySeconds);
}
