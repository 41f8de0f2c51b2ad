#include "baker/warnings/Warnings.h"

#include "engine/files/Files.h"

#include <map>
#include <set>

namespace
{
constexpr std::string_view DevelopersMark = "# For developers: no warnings.";

// Mistakes in the scenes' texts were already reported by the bake.
std::vector<PlannedScene> PlanScenes(const std::filesystem::path& content)
{
    std::vector<PlannedScene>                               scenes;
    std::map<std::string, std::shared_ptr<const SceneText>> texts;  // by path without ending
    std::vector<std::string>                                paths;
    for (const std::string& file : ListFiles(content, Subfolders::Include))
        if (file.ends_with(".scene"))
        {
            scenes.push_back({ content / file, ReadTextFile(content / file).value_or("") });
            paths.push_back(file.substr(0, file.rfind('.')));
            texts[paths.back()] = SceneText::Read(scenes.back().text, file);
        }

    for (std::size_t i = 0; i < scenes.size(); ++i)
    {
        const SceneSources sources{ .findText = [&texts](const std::string& path) { return texts[path]; },
                                    .loadAsset =
                                        [&scene = scenes[i]](std::type_index, std::string_view path) {
                                            scene.assets.emplace(path);
                                            return nullptr;
                                        } };
        TextProblems       ignored;
        scenes[i].plan = MakeScenePlan(texts[paths[i]], sources, ignored);
    }
    std::erase_if(scenes, [](const PlannedScene& scene) { return scene.text.find(DevelopersMark) != std::string::npos; });
    // A file that others use comes first, so that its mistakes are reported for the file itself.
    std::ranges::stable_sort(scenes, {}, [](const PlannedScene& scene) { return scene.plan.texts.size(); });
    return scenes;
}
}

std::vector<Warning> FindWarnings(const std::filesystem::path& source, const std::filesystem::path& content,
                                  const std::filesystem::path& resources)
{
    const std::vector<PlannedScene> scenes   = PlanScenes(content);
    std::vector<Warning>            warnings = FindUnboundHandles(scenes);
    std::ranges::move(FindMissingHindi(scenes, source, content), std::back_inserter(warnings));
    std::ranges::move(FindMissingAssets(scenes, content, resources), std::back_inserter(warnings));
    std::ranges::move(FindMissingPostcards(content), std::back_inserter(warnings));

    std::set<std::string> told;
    std::erase_if(warnings, [&told](const Warning& warning) { return !told.insert(warning.text).second; });
    std::ranges::stable_sort(warnings, std::greater(), [](const Warning& warning) {
        std::error_code ignored;
        return std::filesystem::last_write_time(warning.file, ignored);
    });
    return warnings;
}
