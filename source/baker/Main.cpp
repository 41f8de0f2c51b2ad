/*
 * Runs the baker from the command line: it adds the content's names, bakes with either the game's
 * recipes or those for downloads, and reports what went wrong. A bake for the game then lists the
 * installed files and, if there were no problems, prints warnings. The exit code is 2 for wrong
 * arguments, 1 for problems or a list that couldn't be written, and 0 otherwise.
 */
#include "baker/BakeCache.h"
#include "baker/Baker.h"
#include "baker/Recipe.h"
#include "baker/downloads/DownloadRecipes.h"
#include "baker/warnings/Warnings.h"
#include "data/content/InstalledFiles.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/reflection/AddedNames.h"
#include "engine/reflection/Json.h"

#include <fmt/format.h>

namespace
{
// A file that is missing or has mistakes adds no names at all, not even its correct ones.
void AddNamesOfContent(const std::filesystem::path& content)
{
    AddedNames names;
    // The recipe for this file reports its mistakes.
    if (const std::optional<std::string> text = ReadTextFile(content / AddedNamesFile); text && ReadJson(*text, names).empty())
        AddNames(names);
}

void PrintWarnings(const std::filesystem::path& source, const std::filesystem::path& content,
                   const std::filesystem::path& resources)
{
    constexpr std::size_t MostShown = 20;

    const std::vector<Warning> warnings = FindWarnings(source, content, resources);
    // Only the variable's presence counts: even ALL_WARNINGS=0 shows them all.
    const std::size_t          shown    = std::getenv("ALL_WARNINGS") ? warnings.size() : std::min(warnings.size(), MostShown);
    for (const Warning& warning : std::span(warnings).first(shown))
        fmt::print(stderr, "{}{}: warning: {}\n", warning.file.lexically_relative(content.parent_path()).string(),
                   warning.line > 0 ? fmt::format(":{}", warning.line) : "", warning.text);
    if (shown < warnings.size())
        fmt::print(stderr, "... and {} more warnings: ALL_WARNINGS=1 shows them.\n", warnings.size() - shown);
}
}

// baker SOURCE CONTENT RESOURCES: run by each build, and silent if nothing has changed.
// baker SOURCE RESOURCES DOWNLOADS --downloads: packs the files of the content server.
int main(int count, char** arguments)
{
    const bool packsDownloads = count == 5 && std::string_view(arguments[4]) == "--downloads";
    if (count != 4 && !packsDownloads)
    {
        Log::Error("Say which folders: baker SOURCE CONTENT RESOURCES");
        return 2;
    }

    // Has to come before Bake, because recipes read files that use these names. With --downloads
    // the second folder is RESOURCES, so the names are read from there.
    AddNamesOfContent(arguments[2]);
    const auto       start   = std::chrono::steady_clock::now();
    const BakeReport report  = Bake({ arguments[1], arguments[2], arguments[3], BakeCache::FindFolder() },
                                   packsDownloads ? GetDownloadRecipes() : Recipe::GetAll());
    const double     seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    for (const std::string& problem : report.problems)
        fmt::print(stderr, "{}\n", problem);
    if (report.following > 0)
        fmt::print(stderr, "... and {} more, which may follow from this.\n", report.following);
    if (report.baked > 0)
        fmt::print("Baked {} of {} resources' sources in {:.1f} s\n", report.baked, report.jobs, seconds);
    // Even after mistakes, so that the game can start with everything that was made.
    const bool isListed = packsDownloads || InstalledFiles::WriteList(arguments[3]);
    // Tested only after the list is written. Problems still end in 1, so a build notices them
    // although the game can start.
    if (!isListed || !report.problems.empty())
        return 1;
    // Warnings wait until there are no problems left, so they don't bury the errors. They don't
    // change the exit code.
    if (!packsDownloads)
        PrintWarnings(arguments[1], arguments[2], arguments[3]);
    return 0;
}
