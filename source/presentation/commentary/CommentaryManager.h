#pragma once

#include "core/singletons/Manager.h"
#include "engine/sound/AudioSource.h"

// The commentator's voice. There is one, so that nobody talks over himself.
class CommentaryManager : public Manager<CommentaryManager>
{
    REFLECTED(CommentaryManager);

public:
    bool isCommentaryButtonOn = true;  // the player's switch: the preference "PlayCommentary", where 0 is on

    void StopSound();
    void PauseCommentarySound();
    void ResumeCommentarySound();

protected:
    void OnCreate() override;

private:
    Handle<AudioSource> m_CommentarySource;
};
