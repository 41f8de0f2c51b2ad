#include "baker/Records.h"
#include "baker/clips/ClipPlan.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/ClipFile.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(ContactKind, None, RightHand, LeftHand, BothHands, Bat)

REFLECT(KeyPlan)
{
    FIELD(at);
    FIELD(pose);
    FIELD(stops);
}

REFLECT(EventPlan)
{
    FIELD(at);
    FIELD(method);
    FIELD(number);
    FIELD(text);
}

REFLECT(ContactPlan)
{
    FIELD(at);
    FIELD(with);
}

REFLECT(StridePlan)
{
    FIELD(at);
    FIELD(part);
}

REFLECT(ClipPlan)
{
    FIELD(seconds);
    FIELD(isLooping);
    FIELD(keys);
    FIELD(poses);
    FIELD(events);
    FIELD(contact);
    FIELD(stride);
    FIELD(runsOnSpot);
    FIELD(breathes);
    FIELD(isMirrored);
}

REFLECT(ClipFacts)
{
    FIELD(seconds);
    FIELD(contactSeconds);
    FIELD(contactPlace);
    FIELD(with);
    FIELD(moved);
}

namespace
{
PoseLibrary ReadPoses(Baking& baking)
{
    PoseLibrary library;
    for (const std::string& file : baking.Find("Poses/*.json"))
    {
        PoseLibrary poses;
        for (const TextProblem& problem : ReadJson(baking.ReadText(file), poses))
            baking.Fail(file, problem.line, problem.text);
        library.merge(poses);
        for (const auto& [name, pose] : poses)  // what stayed behind was there before
            baking.Fail(file, 0, "The pose \"" + name + "\" stands in another file too. Give one of them another name.");
    }
    return library;
}

// "Clips/Batting/CoverDrive.json" becomes that clip, and beside it the facts for the match's tables.
void BakeClip(Baking& baking)
{
    const std::filesystem::path file = baking.GetSubject();
    const std::string           path = (file.parent_path() / file.stem()).generic_string();

    MadeClip made  = MakeClip(ReadRecord<ClipPlan>(baking), ReadPoses(baking));
    made.clip.name = file.stem().string();
    for (const std::string& problem : made.problems)
        baking.Fail(problem);
    baking.Write(path + ".clip", WriteClip(made.clip));
    baking.Write(path + ".facts.json", WriteJson(made.facts, JsonLayout::Indented));
}

// The game reads the same text; here its states are built once to see whether they can be.
void BakeAnimator(Baking& baking)
{
    const auto findClip = [&](std::string_view path) -> std::shared_ptr<Clip> {
        if (!baking.FindMade(std::string(path) + ".clip").empty())
            return std::make_shared<Clip>();
        baking.Fail("There is no clip \"" + std::string(path) + "\". Add it to content/Clips, or correct the name.");
        return nullptr;
    };
    TextProblems             problems;
    const AnimatorController controller(ReadRecord<AnimatorFile>(baking), findClip, problems);
    for (const TextProblem& problem : problems)
        baking.Fail(problem.line, problem.text);
    baking.Write(baking.GetSubject(), baking.ReadText());
}

const Recipe s_Animators({ .files = "*.animator", .stage = 1, .bake = &BakeAnimator });
const Recipe s_Clips({ .files = "Clips/*.json", .bake = &BakeClip });
}
