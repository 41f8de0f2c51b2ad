#include "data/sync/LoadStartup.h"

#include "data/sync/FileManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"

REFLECT(VyreX::LoadStartup)
{
    FIELD(m_Scene);
}

void VyreX::LoadStartup::OnFrame()
{
    if (!FileManager::Instance().GetDownloadStatus(FileDownloadCheckPoint::eGameLaunchCheckPoint))
        return;
    SetEnabled(false);
    Scenes::Get().Load(m_Scene);
}
