#pragma once

#include "engine/app/Engine.h"

#include <filesystem>
#include <span>
#include <string>

// The options of the command line.
struct CommandLine
{
    EngineOptions                engine;
    std::optional<std::uint64_t> seed;    // none: random
    std::string                  scene;   // empty: the game's first
    std::filesystem::path        script;  // its commands replace the player's input
    std::optional<std::string>   server;  // none: the last one used
    std::string                  link;    // from a friend; usually empty
    bool                         isDeveloper = false;
    bool                         isTestStore = false;
    bool                         wantsHelp   = false;
    std::string                  problem;  // which switch is wrong, and why; empty if none
};

CommandLine ReadCommandLine(std::span<const char* const> arguments);
std::string GetCommandLineHelp();
