#include "app/CommandLine.h"
#include "core/logging/VyreLog.h"
#include "core/settings/DeveloperMode.h"
#include "core/settings/ServerAddress.h"
#include "economy/store/TestPayment.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/Scenes.h"
#include "engine/script/Script.h"
#include "online/friends/DeepLinkHandler.h"
#include "tools/menu/ToolsMenu.h"

#include <SDL_error.h>
#include <SDL_filesystem.h>
#include <SDL_messagebox.h>
#include <SDL_stdinc.h>
#include <cerrno>
#include <fmt/format.h>
#include <random>
#include <unistd.h>

namespace
{
constexpr const char* GameTitle  = "Ardentia Cricket";
constexpr const char* FirstScene = "FirstScene";

std::filesystem::path TakePath(char* path)
{
    std::filesystem::path result = path ? path : "";
    SDL_free(path);
    return result;
}

// An empty or relative path counts as none, as the XDG standard has it; SDL would put the progress into the root folder.
void ForgetWrongFolder(const char* variable)
{
    const char* const folder = std::getenv(variable);
    if (folder && !std::filesystem::path(folder).is_absolute())
        unsetenv(variable);
}

[[noreturn]] void RefuseToPlay(std::string_view reason)
{
    throw std::runtime_error(fmt::format("The game has no place for your progress: {}. Make sure that you may write there, "
                                         "or name another folder with --data.",
                                         reason));
}

std::filesystem::path FindDataFolder()
{
    ForgetWrongFolder("XDG_DATA_HOME");
    ForgetWrongFolder("HOME");
    const std::filesystem::path folder = TakePath(SDL_GetPrefPath("", "ArdentiaCricket"));
    if (folder.empty())
        RefuseToPlay(SDL_GetError());
    return folder;
}

// If saving is impossible, the game says so now, and not after hours of play. The folder may be there, but belong to somebody else:
// after a start with sudo, or copied from another computer.
void MakeDataFolder(const std::filesystem::path& folder)
{
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (!error && access(folder.c_str(), W_OK | X_OK) != 0)
        error.assign(errno, std::generic_category());
    if (error)
        RefuseToPlay(fmt::format("{}: {}", folder.string(), error.message()));
}

void StartScene(const CommandLine& line)
{
    Engine::Get().QuitOnSignals();
    VyreLog::Init();
    if (line.server)
        ServerAddress::Remember(*line.server);
    DeepLinkHandler::SetStart(line.engine.dataFolder, line.link);
    if (!Scenes::Get().GetExists(FirstScene))
        throw std::runtime_error(
            fmt::format("The game's files are missing from {}. Please install it again: your progress stays.",
                        line.engine.resourceFolders.front().string()));
    if (!Scenes::Get().GetExists(line.scene))
        throw std::runtime_error("There is no scene \"" + line.scene + "\" to start with.");
    Scenes::Get().Load(line.scene);
}

void Play(CommandLine line)
{
    // A single scene is for trying things out: it starts with a new player, and doesn't touch the developer's own progress.
    std::optional<TemporaryFolder> newcomer;
    if (line.engine.dataFolder.empty() && line.scene != FirstScene)
        line.engine.dataFolder = newcomer.emplace().GetPath();
    if (line.engine.dataFolder.empty())
        line.engine.dataFolder = FindDataFolder();
    MakeDataFolder(line.engine.dataFolder);
    line.engine.seed = line.seed ? *line.seed : std::random_device()();

    if (!line.link.empty() && LinkDoor::Hand(line.engine.dataFolder, line.link))
        return fmt::print("The game that runs already follows the link.\n");

    Engine engine(line.engine);
    StartScene(line);
    engine.Run();
}

void PlayScript(CommandLine line)
{
    const std::optional<std::string> text = ReadTextFile(line.script);
    if (!text)
        throw std::runtime_error("There is no script " + line.script.string() + ".");

    // Each scripted run starts as a new player, with the same luck, and leaves the developer's own saves alone.
    std::optional<TemporaryFolder> newcomer;
    if (line.engine.dataFolder.empty())
        line.engine.dataFolder = newcomer.emplace().GetPath();
    if (!line.server)
        line.server = "off";  // a server on this machine must not change the outcome
    line.engine.seed = line.seed.value_or(1);

    Engine engine(line.engine);
    StartScene(line);
    if (const std::optional<std::string> problem = RunScript(*text, "."))
        throw std::runtime_error(line.script.string() + " failed. " + *problem);
}
}

int main(int count, char** arguments)
{
    CommandLine line = ReadCommandLine({ arguments + 1, static_cast<std::size_t>(count - 1) });
    if (!line.problem.empty())
    {
        fmt::print(stderr, "{}\n", line.problem);
        return 2;
    }
    if (line.wantsHelp)
    {
        fmt::print("{}\n{}\nA script says, line by line, with quotes around a name of several words:\n{}", GameTitle,
                   GetCommandLineHelp(), GetScriptHelp());
        return 0;
    }

    if (line.isTestStore)
    {
        InappPurchaseManager::devicePayment = &AskForTestPayment;
        InappPurchaseManager::deviceMemory  = &GetWasTestPaid;
    }
    DeveloperMode::isOn = line.isDeveloper;
    line.engine.title   = GameTitle;
    line.engine.resourceFolders.push_back(TakePath(SDL_GetBasePath()) / "resources");
    if (line.scene.empty())
        line.scene = line.isDeveloper ? ToolsMenu::SceneName : FirstScene;
    const bool hasPlayer = line.script.empty() && line.engine.display == EngineOptions::Display::Window;
    try
    {
        line.script.empty() ? Play(std::move(line)) : PlayScript(std::move(line));
        return 0;
    }
    catch (const std::exception& error)
    {
        Log::Error(error.what());
        // Without a terminal, as when started from an icon, the player sees the error in a message box.
        if (hasPlayer && !isatty(STDERR_FILENO))
            SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, GameTitle, error.what(), nullptr);
        return 1;
    }
}
