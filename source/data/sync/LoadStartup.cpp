#include "data/sync/LoadStartup.h"

#include "data/sync/FileManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"

REFLECT(VyreX::LoadStartup)
{
    FIELD(m_Scene);
    FIELD(m_StatusText);
}

void VyreX::LoadStartup::OnFrame()
{
    SetWords(m_StatusText, FileManager::Instance().Status());
    if (!FileManager::Instance().GetDownloadStatus(FileDownloadCheckPoint::eGameLaunchCheckPoint))
        return;
    SetEnabled(false);
    Scenes::Get().Load(m_Scene);
}
