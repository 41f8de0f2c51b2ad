#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Controls the running game like a person, line by line: it finds things by their visible names and words, and taps, drags and
// types through the normal input. Returns after the last line.
//
//     wait HomePanelView
//     tap "Quick match"
//     shot teams.png
//
// None if it was successful; otherwise the line and the problem, and failed.png shows the screen at that time. Pictures are
// written into the folder. Logged errors are problems too, unless a line `error WORDS` expects them. GetScriptHelp lists all
// commands.
[[nodiscard]] std::optional<std::string> RunScript(std::string_view text, const std::filesystem::path& pictureFolder);

std::string GetScriptHelp();
