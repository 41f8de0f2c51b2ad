#include "core/logging/FileUtils.h"

#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"

namespace
{
constexpr std::string_view FolderName = "Saved";  // separate from the preferences, which must not be packed with the saves
}

std::filesystem::path FileUtils::GetPersistentPath()
{
    if (Engine::Get().GetOptions().dataFolder.empty())
    {
        static const TemporaryFolder home;  // for runs without a data folder, such as tests
        return home.GetPath();
    }

    return std::filesystem::absolute(Engine::Get().GetOptions().dataFolder / FolderName);
}
