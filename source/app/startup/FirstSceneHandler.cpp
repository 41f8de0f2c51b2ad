/*
 * Waits for m_ShownSeconds, then checks the installed files before anything else is loaded. Whole
 * files lead to the login scene; otherwise the popup about the damaged game ends the way here.
 */
#include "app/startup/FirstSceneHandler.h"

#include "app/startup/DamagedGame.h"
#include "core/defines/SceneDefines.h"
#include "data/content/InstalledFiles.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Routine.h"

REFLECT(FirstSceneHandler)
{
    FIELD(m_ShownSeconds);
}

void FirstSceneHandler::OnStart()
{
    StartRoutine(LoadLoginScene());
}

Routine FirstSceneHandler::LoadLoginScene()
{
    co_await RealSeconds(m_ShownSeconds);
    if (!InstalledFiles::GetAreWhole())
        co_return ShowDamagedGame();
    Scenes::Get().Load(Defines::GetSceneName(Defines::SceneID::LOGIN_SCREEN));
}
