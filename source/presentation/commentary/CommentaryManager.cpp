#include "presentation/commentary/CommentaryManager.h"

#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"

REFLECT(CommentaryManager)
{}

void CommentaryManager::OnCreate()
{
    isCommentaryButtonOn = Preferences::Get().GetInt("PlayCommentary") == 0;
    m_CommentarySource   = &GetGameObject().Add<AudioSource>();
    m_CommentarySource.Get()->SetGroup("Commentary");
}

void CommentaryManager::StopSound()
{
    m_CommentarySource.Get()->Stop();
    m_CommentarySource.Get()->SetClip(nullptr);
}

void CommentaryManager::PauseCommentarySound()
{
    m_CommentarySource.Get()->Pause();
}

void CommentaryManager::ResumeCommentarySound()
{
    m_CommentarySource.Get()->Resume();
}
