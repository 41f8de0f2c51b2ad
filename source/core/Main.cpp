/*
 * Starts the program: it reads the command line, fills in the title and folders, opens the first
 * scene and runs the engine until it ends. Errors in the command line end it before an engine
 * exists; later ones arrive as exceptions from Play and are logged in main. The exit code is 0 for
 * success or help, 1 for an exception and 2 for a bad command line.
 */
#include "core/CommandLine.h"
#include "engine/Log.h"
#include "engine/scenes/Scenes.h"

#include <SDL_filesystem.h>
#include <fmt/format.h>
#include <random>

namespace
{
constexpr const char* GameTitle  = "Ardentia Cricket";
constexpr const char* FirstScene = "First";

// Takes over a string that SDL allocated. The text is copied before it is freed, and null becomes
// an empty path, so that "resources" is then looked for in the working directory.
std::filesystem::path TakePath(char* path)
{
    const std::filesystem::path result = path ? path : "";
    SDL_free(path);
    return result;
}

int Play(const CommandLine& line)
{
    Engine            engine(line.engine);
    const std::string scene = line.scene.empty() ? FirstScene : line.scene;
    // Checked before loading, so that a mistyped scene ends with a message that names it. By the
    // time main logs it, the engine is already destroyed.
    if (!Scenes::Get().GetExists(scene))
        throw std::runtime_error("There is no scene \"" + scene + "\" to start with.");
    Scenes::Get().Load(scene);
    engine.Run();
    return 0;
}
}

int main(int count, char** arguments)
{
    // Leaves out the first argument, which is the name of the program.
    CommandLine line = ReadCommandLine({ arguments + 1, static_cast<std::size_t>(count - 1) });
    // Comes before the help, so a faulty line is reported even if it also asks for help.
    if (!line.problem.empty())
    {
        fmt::print(stderr, "{}\n", line.problem);
        return 2;
    }
    if (line.wantsHelp)
    {
        fmt::print("{}\n{}", GameTitle, GetCommandLineHelp());
        return 0;
    }

    line.engine.title = GameTitle;
    // Added after any folders from the command line, which keep their places.
    line.engine.resourceFolders.push_back(TakePath(SDL_GetBasePath()) / "resources");
    // A folder from the command line wins; SDL is asked for the user's own one only when there is
    // none.
    if (line.engine.dataFolder.empty())
        line.engine.dataFolder = TakePath(SDL_GetPrefPath("", "ArdentiaCricket"));

    try
    {
        return Play(line);
    }
    catch (const std::exception& error)
    {
        Log::Error(error.what());
        return 1;
    }
}
