#pragma once

#include "engine/app/Engine.h"

#include <filesystem>
#include <span>
#include <string>

// What the player, or a developer, asked for at the start.
struct CommandLine
{
    EngineOptions                engine;
    std::optional<std::uint64_t> seed;    // none: chance
    std::string                  scene;   // none: the game's first
    std::filesystem::path        script;  // plays in the player's place
    std::optional<std::string>   server;  // none: as at the last start
    std::string                  link;    // from a friend; none: as usual
    bool                         isDeveloper = false;
    bool                         isTestStore = false;
    bool                         wantsHelp   = false;
    std::string                  problem;  // what is wrong with the switches; none if all is well
};

CommandLine ReadCommandLine(std::span<const char* const> arguments);
std::string GetCommandLineHelp();
