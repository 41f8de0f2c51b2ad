#include "core/logging/FileUtils.h"

#include "engine/app/Engine.h"
#include "engine/files/Preferences.h"
#include "engine/files/TemporaryFolder.h"

namespace
{
constexpr std::string_view PathKey    = "Qz_PERSISTENT_PATH";
constexpr std::string_view NotYetSet  = "NA";
constexpr std::string_view FolderName = "Saved";  // beside the preferences, which must not be packed with the saves
}

std::filesystem::path FileUtils::GetPersistentPath()
{
    if (Engine::Get().GetOptions().dataFolder.empty())
    {
        static const TemporaryFolder home;  // for runs that keep nothing, such as tests
        return home.GetPath();
    }

    Preferences&      preferences = Preferences::Get();
    const std::string remembered  = preferences.GetText(PathKey, NotYetSet);
    if (remembered != NotYetSet && !remembered.empty())
        return remembered;

    const std::filesystem::path chosen = std::filesystem::absolute(Engine::Get().GetOptions().dataFolder / FolderName);
    preferences.SetText(PathKey, chosen.string());
    // Not kept now: asked again, and answered the same, at the next start.
    [[maybe_unused]] const bool isSaved = preferences.SaveNow();
    return chosen;
}
