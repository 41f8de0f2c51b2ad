#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Plays the running game in a person's place, a line at a time: it finds things by the names and words that are in sight,
// and taps, drags and types through the same input as a person does. Returns when the last line is done.
//
//     wait HomePanelView
//     tap "Quick match"
//     shot teams.png
//
// None if all went well; else the line and what went wrong, and failed.png shows the screen at that moment. Pictures go
// to the folder. A logged error is wrong too, unless a line `error WORDS` announced it. GetScriptHelp lists what a line can say.
[[nodiscard]] std::optional<std::string> RunScript(std::string_view text, const std::filesystem::path& pictureFolder);

std::string GetScriptHelp();
