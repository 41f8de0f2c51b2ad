/*
 * Turns the program's arguments into a CommandLine by looking each one up in a table of switches.
 * A row carries both its help texts and the function that writes its result, so parsing and help
 * can't drift apart. An argument that names no switch is tried as an invite link. The first
 * mistake ends the loop and leaves a message in `problem`, which the caller checks before it uses
 * anything else.
 */
#include "app/CommandLine.h"

#include "core/settings/ServerAddress.h"
#include "engine/Words.h"
#include "online/friends/InviteLinks.h"

#include <fmt/format.h>

namespace
{
constexpr double FastFrameSeconds = 1.0 / 60;
constexpr int    LargestPicture   = 8192;

// If `value` is empty, ReadCommandLine passes an empty text to `apply` and ignores the result.
// Otherwise it passes the next argument, and on false it uses `value` in the message as the word
// for what was expected.
struct Switch
{
    std::string_view name;
    std::string_view value;  // shown in the help; empty: the switch takes no value
    std::string_view help;
    // False if the value makes no sense.
    bool (*apply)(CommandLine& line, std::string_view value);
};

// Splits at the first x: in "1920x1080" it stands at 4, so the width comes from "1920" and the
// height from "1080". A part that is no number counts as 0 and is refused below. Nothing is
// written until both have passed.
bool ReadSize(CommandLine& line, std::string_view value)
{
    // Without an x, find returns npos, which min turns into the length. "1920" then gives cross =
    // 4, and the height starts at min(5, 4) = 4, an empty part. Without the second min, substr
    // would throw for a start beyond the end.
    const std::size_t cross  = std::min(value.find('x'), value.size());
    const int         width  = ReadNumber<int>(value.substr(0, cross)).value_or(0);
    const int         height = ReadNumber<int>(value.substr(std::min(cross + 1, value.size()))).value_or(0);
    if (width <= 0 || height <= 0 || width > LargestPicture || height > LargestPicture)
        return false;

    line.engine.width  = width;
    line.engine.height = height;
    return true;
}

// Takes any text: whether the folder can be made and written to shows later, in MakeDataFolder. An
// empty value counts as no folder, since Play and PlayScript test for that.
bool ReadFolder(CommandLine& line, std::string_view value)
{
    line.engine.dataFolder = value;
    return true;
}

// The order of the rows is the order in the help. If --offscreen and --headless are both given,
// the later one wins, as they write the same field.
constexpr Switch Switches[] = {
    { "--offscreen", "", "draw, but open no window",
      [](CommandLine& line, std::string_view) {
          line.engine.display = EngineOptions::Display::Offscreen;
          return true;
      } },
    { "--headless", "", "don't draw at all",
      [](CommandLine& line, std::string_view) {
          line.engine.display = EngineOptions::Display::None;
          return true;
      } },
    { "--size", "WIDTHxHEIGHT", "of the picture, such as 1920x1080", &ReadSize },
    { "--data", "FOLDER", "for this run's saved games, settings and downloads", &ReadFolder },
    { "--seed", "NUMBER", "makes chance repeat itself",
      [](CommandLine& line, std::string_view value) {
          line.seed = ReadNumber<std::uint64_t>(value);
          return line.seed.has_value();
      } },
    { "--fast", "", "time runs as fast as the machine allows, with the same results",
      [](CommandLine& line, std::string_view) {
          line.engine.frameSeconds = FastFrameSeconds;
          return true;
      } },
    { "--conducted", "SOCKET", "a test runs this game beside others, a frame at a time",
      [](CommandLine& line, std::string_view value) {
          line.engine.conductorSocket = ReadNumber<int>(value);
          // The same fixed frame length as --fast, which needn't be given as well.
          line.engine.frameSeconds    = FastFrameSeconds;
          return line.engine.conductorSocket.has_value();
      } },
    { "--scene", "NAME", "start there, as a new player",
      [](CommandLine& line, std::string_view value) {
          line.scene = value;
          return true;
      } },
    { "--script", "FILE", "plays in your place",
      [](CommandLine& line, std::string_view value) {
          line.script = value;
          return true;
      } },
    { "--server", "URL", "plays online through this server from now on (https://HOST:8017#KEY), or off",
      [](CommandLine& line, std::string_view value) {
          // Stored before it is checked: if Parse refuses it, `problem` gets set and main returns
          // before it reads `server`.
          line.server = value;
          return ServerAddress::Parse(value).has_value();
      } },
    { "--link", "LINK", "joins a friend's room; the link alone will do",
      [](CommandLine& line, std::string_view value) {
          line.link = value;
          return InviteLinks::Read(value).has_value();
      } },
    { "--developer", "", "a menu of all tools, with cheats and debug controls",
      [](CommandLine& line, std::string_view) {
          line.isDeveloper = true;
          return true;
      } },
    { "--test-store", "", "purchases for money succeed, and take none",
      [](CommandLine& line, std::string_view) {
          line.isTestStore = true;
          return true;
      } },
    { "--slowest", "", "the log tells at the end which frames took longest, and why",
      [](CommandLine& line, std::string_view) {
          line.engine.listsSlowFrames = true;
          return true;
      } },
    { "--help", "", "lists these",
      [](CommandLine& line, std::string_view) {
          line.wantsHelp = true;
          return true;
      } },
};

// Compares whole names, so neither an abbreviation nor "--size=800x600" is found. Null if there is
// no such switch.
const Switch* Find(std::string_view name)
{
    for (const Switch& one : Switches)
        if (one.name == name)
            return &one;
    return nullptr;
}
}

CommandLine ReadCommandLine(std::span<const char* const> arguments)
{
    CommandLine line;
    line.engine.display = EngineOptions::Display::Window;
    // The last branch takes the value with ++i, so it isn't looked up as a switch. In "--size
    // 800x600 --fast", the round with i = 0 moves i to 1, and the next round starts at 2 with
    // --fast. A switch given twice is applied twice, and the later value stays.
    for (std::size_t i = 0; i < arguments.size() && line.problem.empty(); ++i)
    {
        const std::string_view name   = arguments[i];
        const Switch*          wanted = Find(name);
        if (!wanted && InviteLinks::Read(name))
            line.link = name;
        else if (!wanted)
            line.problem = fmt::format("There is no switch {}; --help lists them.", name);
        else if (wanted->value.empty())
            wanted->apply(line, {});
        else if (i + 1 == arguments.size())
            line.problem = fmt::format("{} needs a {} behind it.", name, wanted->value);
        else if (const std::string_view value = arguments[++i]; !wanted->apply(line, value))
            line.problem = fmt::format("{} needs a {}, and \"{}\" is none.", name, wanted->value, value);
    }
    return line;
}

// fmt pads the name to 12 columns and the value to 14, but doesn't cut them. "--test-store" fills
// its 12 exactly, so a longer name would push the rest of its line to the right.
std::string GetCommandLineHelp()
{
    std::string help;
    for (const Switch& one : Switches)
        help += fmt::format("  {:<12}{:<14}{}\n", one.name, one.value, one.help);
    return help;
}
