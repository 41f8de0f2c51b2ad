#include "core/logging/FileUtils.h"

#include "engine/app/Engine.h"
#include "engine/files/Preferences.h"

#include <unistd.h>

namespace
{
constexpr std::string_view PathKey    = "Qz_PERSISTENT_PATH";
constexpr std::string_view NotYetSet  = "NA";
constexpr std::string_view FolderName = "Saved";  // beside the preferences, which must not be packed with the saves

// For runs that keep nothing, such as tests: gone with the process.
class TemporaryHome
{
public:
    TemporaryHome()
        : path(std::filesystem::temp_directory_path() / ("ardentia-cricket-" + std::to_string(getpid())))
    {}
    ~TemporaryHome()
    {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }

    const std::filesystem::path path;
};
}

std::filesystem::path FileUtils::GetPersistentPath()
{
    if (Engine::Get().GetOptions().dataFolder.empty())
    {
        static const TemporaryHome home;
        return home.path;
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
