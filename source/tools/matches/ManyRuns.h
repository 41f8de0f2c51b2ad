#pragma once

#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"

#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <optional>
#include <string>
#include <string_view>
#include <sys/wait.h>
#include <type_traits>
#include <unistd.h>
#include <vector>

// Shared by ./matches and ./monkey: command-line options, and a process for each run.

inline std::filesystem::path GetProgramResources()
{
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "resources";
}

// `read` gets the name and value of an option, and returns false if they are wrong. If the program must end, this returns its
// exit code.
template <class Read>
std::optional<int> ReadSwitches(int count, char** arguments, const char* usage, Read read)
{
    for (int i = 1; i < count; i += 2)
        if (i + 1 == count || !read(arguments[i], arguments[i + 1]))
        {
            const bool wantsHelp = std::string_view(arguments[i]) == "--help";
            fmt::print(wantsHelp ? stdout : stderr, "{}", usage);
            return wantsHelp ? 0 : 2;
        }
    return std::nullopt;
}

// For a single run among many.
inline void HideLog()
{
    if (!std::freopen("/dev/null", "w", stderr))
        _exit(1);
}

// Runs `run` in a process of its own, because an engine leaves some data behind. Returns the status from waitpid.
template <class Run>
int RunInProcess(const std::filesystem::path& log, Run run)
{
    const pid_t process = fork();
    if (process == 0)
    {
        if (!log.empty() && !std::freopen(log.c_str(), "w", stderr))
            _exit(1);
        run();
        _exit(0);
    }
    int end = 0;
    waitpid(process, &end, 0);
    return end;
}

// Collects the reports of `run(0)` to `run(count - 1)`, with `jobs` processes at a time. A crash only ends its own run, and its
// report then has the problem `crash`.
template <class Run>
auto RunInChildren(int count, int jobs, const char* crash, Run run)
{
    const TemporaryFolder folder;
    for (int i = 0; i < count; ++i)
    {
        if (i >= jobs)
            wait(nullptr);
        if (fork() == 0)
            _exit(WriteFile(folder / std::to_string(i), WriteJson(run(i))) ? 0 : 1);
    }
    while (wait(nullptr) > 0)
    {
    }

    std::vector<std::invoke_result_t<Run, int>> reports(static_cast<std::size_t>(count));
    for (std::size_t i = 0; i < reports.size(); ++i)
        if (const std::optional<std::string> text = ReadTextFile(folder / std::to_string(i));
            !text || !ReadJson(*text, reports[i]).empty())
            reports[i].problems.emplace_back(crash);
    return reports;
}
