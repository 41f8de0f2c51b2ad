#include "baker/Recipe.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/ScenePlan.h"

#include <fmt/format.h>

namespace
{
constexpr std::string_view Ending = ".scene";

using Objects = std::vector<const ScenePlan::ObjectPlan*>;

void Collect(const std::vector<ScenePlan::ObjectPlan>& objects, Objects& found)
{
    for (const ScenePlan::ObjectPlan& object : objects)
    {
        found.push_back(&object);
        Collect(object.children, found);
    }
}

std::vector<std::string> GetNames(const Objects& objects)
{
    std::vector<std::string> names;
    for (const ScenePlan::ObjectPlan* object : objects)
        names.push_back(object->name);
    return names;
}

bool GetHasMethod(std::string_view method)
{
    return std::ranges::any_of(Type::FindComponents(),
                               [method](const Type* type) { return type->FindMethod(method) != nullptr; });
}

// References are only resolved in the game, but those that no object can match are found here.
std::string FindMistake(const ScenePlan::Reference& reference, const Objects& objects)
{
    const std::vector<std::string> names = GetNames(objects);
    for (std::string_view said : SplitAtCommas(reference.text))
    {
        std::string_view object = said;
        if (reference.field->type->GetKind() == Type::Kind::Listeners)
        {
            said                          = said.substr(0, said.find('('));
            const std::size_t      dot    = said.rfind('.');
            const std::string_view method = said.substr(dot == std::string_view::npos ? 0 : dot + 1);
            object                        = dot == std::string_view::npos ? "this" : said.substr(0, dot);
            if (!GetHasMethod(method))
                return fmt::format("no component has a method {}. Describe it with METHOD, or correct the name.", method);
            if (Type::Find(object))
                continue;
        }
        object = object.substr(object.rfind('/') + 1);
        if (object != "this" && object != "none" && std::ranges::find(names, object) == names.end())
            return fmt::format("there is no object {}. {}", object, SuggestName(object, names, "Add it, or correct the name."));
    }
    return "";
}

void CheckReferences(Baking& baking, const ScenePlan& plan)
{
    Objects objects;
    Collect(plan.objects, objects);
    for (const ScenePlan::ObjectPlan* object : objects)
        for (const ScenePlan::ComponentPlan& component : object->components)
            for (const ScenePlan::Reference& reference : component.references)
                if (const std::string mistake = FindMistake(reference, objects); !mistake.empty())
                    baking.Fail(reference.file, reference.line, mistake);
}

// The game reads the same text. Baking only checks it, so that mistakes are found in the build.
void BakeScene(Baking& baking)
{
    baking.DependOnTypes();
    std::map<std::string, std::shared_ptr<const SceneText>> texts;

    const auto read = [&](const std::string& file) {
        std::shared_ptr<const SceneText>& text = texts[file];
        if (!text)
            text = SceneText::Read(baking.ReadText(file), file);
        return text;
    };
    const SceneSources sources{ .findText = [&](const std::string& path) { return read(path + std::string(Ending)); },
                                .loadAsset = {} };

    TextProblems    problems;
    const ScenePlan plan = MakeScenePlan(read(baking.GetSubject()), sources, problems);
    for (const TextProblem& problem : problems)
        baking.Fail(problem.file, problem.line, problem.text);
    CheckReferences(baking, plan);
    baking.Write(baking.GetSubject(), baking.ReadText());
}

const Recipe s_Scenes({ .files = "*.scene", .bake = &BakeScene });
}
