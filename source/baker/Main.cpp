#include "baker/BakeCache.h"
#include "baker/Baker.h"
#include "baker/Recipe.h"
#include "baker/downloads/DownloadRecipes.h"
#include "engine/Log.h"

#include <fmt/format.h>

// baker SOURCE CONTENT RESOURCES: the build runs it each time, so it is silent when nothing has changed.
// baker SOURCE RESOURCES DOWNLOADS --downloads: packs what the content server has.
int main(int count, char** arguments)
{
    const bool packsDownloads = count == 5 && std::string_view(arguments[4]) == "--downloads";
    if (count != 4 && !packsDownloads)
    {
        Log::Error("Say which folders: baker SOURCE CONTENT RESOURCES");
        return 2;
    }

    const auto       start   = std::chrono::steady_clock::now();
    const BakeReport report  = Bake({ arguments[1], arguments[2], arguments[3], BakeCache::FindFolder() },
                                   packsDownloads ? GetDownloadRecipes() : Recipe::GetAll());
    const double     seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    for (const std::string& problem : report.problems)
        fmt::print(stderr, "{}\n", problem);
    if (report.baked > 0)
        fmt::print("Baked {} of {} resources' sources in {:.1f} s\n", report.baked, report.jobs, seconds);
    return report.problems.empty() ? 0 : 1;
}
