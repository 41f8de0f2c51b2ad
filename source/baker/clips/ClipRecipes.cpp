/*
 * Turns the JSON plans of clips, shots and animators into files for the game. A plan or a stroke
 * is read, MakeClip computes the movement, and WriteMade stores the clip beside its measured
 * facts. For a shot, FindBall first looks up the ball in the match's table, because the stroke is
 * fitted to that ball. The shot lists and animators are registered for stage 1, since they look
 * for clips that other recipes have made.
 */
#include "baker/clips/ClipBaking.h"
#include "baker/clips/Stroke.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/ClipFile.h"
#include "engine/reflection/Reflect.h"
#include "match/batting/BatsmanAnimData.h"

#include <fmt/format.h>

REFLECT_ENUM(ContactKind, None, RightHand, LeftHand, BothHands, Bat)

REFLECT(KeyPlan)
{
    FIELD(at);
    FIELD(pose);
    FIELD(stops);
    FIELD(flows);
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

REFLECT(StrokeKey)
{
    FIELD(at);
    FIELD(follows);
    FIELD(stops);
    FIELD(pose);
}

REFLECT(StrokePlan)
{
    FIELD(from);
    FIELD(contact);
    FIELD(to);
    FIELD(degreesUp);
    FIELD(speed);
    FIELD(frontFoot);
    FIELD(backFoot);
    FIELD(swing);
    FIELD(keys);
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
    FIELD(towards);
    FIELD(breathes);
    FIELD(isMirrored);
}

// Unlike the plans above, this type is written: WriteMade stores it as the .facts.json of each
// clip.
REFLECT(ClipFacts)
{
    FIELD(seconds);
    FIELD(contactSeconds);
    FIELD(contactPlace);
    FIELD(with);
    FIELD(moved);
    FIELD(steps);
}

PoseLibrary ReadPoses(Baking& baking)
{
    return ReadLibrary<PoseLibrary>(baking, "Poses/*.json");
}

// The path has no extension, and its last part becomes the clip's name: "Clips/Shots/Drive" gives
// "Drive", Drive.clip and Drive.facts.json. Problems are reported under that name, and both files
// are passed on for writing even then.
void WriteMade(Baking& baking, const std::string& path, MadeClip made)
{
    made.clip.name = path.substr(path.rfind('/') + 1);
    for (const std::string& problem : made.problems)
        baking.Fail(made.clip.name + ": " + problem);
    baking.Write(path + ".clip", WriteClip(made.clip));
    baking.Write(path + ".facts.json", WriteJson(made.facts, JsonLayout::Indented));
}

namespace
{
// The columns of the shot table that clips need. Its own recipe checks the table.
struct ShotRow
{
    std::string clip;
    float       to      = 180;
    Vector3     contact = Zero;
};

struct ShotFlight
{
    float degreesUp = 0, speed = 0;
};

// Shots in one group share the time of contact and the flight of a perfect hit. Only direction and
// place of contact differ from row to row.
struct ShotRows
{
    float                seconds = 0;
    ShotFlight           perfect;
    std::vector<ShotRow> shots;
};

// A clip without a row of its own, which plays the same ball as the row of another clip.
struct ShotVariant
{
    std::string clip;
    std::string like;
};

struct ShotTable
{
    std::vector<ShotRows>    groups;
    std::vector<ShotVariant> variants;
};
}

REFLECT(ShotRow)
{
    FIELD(clip);
    FIELD(to);
    FIELD(contact);
}

REFLECT(ShotFlight)
{
    FIELD(degreesUp);
    FIELD(speed);
}

REFLECT(ShotRows)
{
    FIELD(seconds);
    FIELD(perfect);
    FIELD(shots);
}

REFLECT(ShotVariant)
{
    FIELD(clip);
    FIELD(like);
}

REFLECT(ShotTable)
{
    FIELD(groups);
    FIELD(variants);
}

namespace
{
// The subject's path without its extension. It must have forward slashes on every platform,
// because WriteMade looks for the last '/' to find the name.
std::string GetClipPath(const Baking& baking)
{
    const std::filesystem::path file = baking.GetSubject();
    return (file.parent_path() / file.stem()).generic_string();
}

void BakeClip(Baking& baking)
{
    const auto plan  = ReadRecord<ClipPlan>(baking);
    const auto poses = ReadPoses(baking);
    // A plan or pose that couldn't be read would only cause further, misleading problems in
    // MakeClip.
    if (!baking.GetHasFailed())
        WriteMade(baking, GetClipPath(baking), MakeClip(plan, poses));
}

// Finds the ball for a clip by its name, and reports a failure if no row plays it.
std::optional<StruckBall> FindBall(Baking& baking, const std::string& clip)
{
    constexpr const char* TableFile = "Data/GamePlay/Shots.json";

    ShotTable                           table;
    [[maybe_unused]] const TextProblems problems = ReadJson(baking.ReadText(TableFile), table);
    const auto                          variant  = std::ranges::find(table.variants, clip, &ShotVariant::clip);
    // Only one step is followed: if a variant is like another variant, the name of that one must
    // have its own row.
    const std::string&                  played   = variant == table.variants.end() ? clip : variant->like;
    // The first row with this name wins. Its direction and contact are combined with the height,
    // speed and time of its group.
    for (const ShotRows& group : table.groups)
        for (const ShotRow& row : group.shots)
            if (row.clip == played)
                return StruckBall{ ToPlaceOfContact(row.contact), row.to, group.perfect.degreesUp, group.perfect.speed,
                                   group.seconds };
    baking.Fail("No shot of " + std::string(TableFile) + " plays it. Add a row, or delete the file.");
    return std::nullopt;
}

// A shot's file only contains the differences from its stroke. The match's table says which ball it plays.
void BakeShot(Baking& baking)
{
    const std::optional<StruckBall> ball = FindBall(baking, baking.GetName());
    if (!ball)
        return;
    std::string                               problem;
    const std::optional<std::vector<PoseKey>> keys =
        MakeStroke(ReadRecord<StrokePlan>(baking), *ball, ReadLibrary<StrokeLibrary>(baking, "Strokes/*.json"),
                   ReadPoses(baking), problem);
    // MakeStroke explains in the problem why it has no keys, so nothing is written for this shot.
    if (!keys)
        return baking.Fail(problem);

    // The plan has no keys or length, because this MakeClip takes the computed poses. The bat must
    // meet the ball at the time given by the table, so that time is also the moment at which the
    // facts are measured.
    ClipPlan plan;
    plan.contact    = { ball->seconds, ContactKind::Bat };
    plan.isMirrored = true;
    WriteMade(baking, GetClipPath(baking), MakeClip(plan, *keys));
}

// Deals the shots out to seven lists in turn: with nine clips, lists 0 and 1 get two each and the
// others one. All seven files are written, even if some lists are empty.
void BakeShotLists(Baking& baking)
{
    constexpr std::size_t Lists = 7;

    std::array<BatsmanAnimData, Lists> lists;
    std::size_t                        count = 0;
    // The lists contain paths without ".clip".
    for (const std::string& file : baking.FindMade("Clips/Shots/*.clip"))
        lists[count++ % Lists].Clips.push_back(file.substr(0, file.rfind('.')));
    for (std::size_t i = 0; i < Lists; ++i)
        baking.Write(fmt::format("BatsmanAnimData/BatsmanAnimDataNew{}.json", i), WriteJson(lists[i]));
}

// The game reads the same text. Baking only checks that its states can be created.
void BakeAnimator(Baking& baking)
{
    // An empty clip is enough here, because only its existence is checked. A missing one is
    // reported with its path.
    const auto findClip = [&](std::string_view path) -> std::shared_ptr<Clip> {
        if (!baking.FindMade(std::string(path) + ".clip").empty())
            return std::make_shared<Clip>();
        baking.Fail("There is no clip \"" + std::string(path) + "\". Add it to content/Clips, or correct the name.");
        return nullptr;
    };
    TextProblems             problems;
    // The controller is created only for the problems that it finds, and isn't used afterwards.
    const AnimatorController controller(ReadRecord<AnimatorFile>(baking), findClip, problems);
    for (const TextProblem& problem : problems)
        baking.Fail(problem.line, problem.text);
    baking.Write(baking.GetSubject(), baking.ReadText());
}

const Recipe s_Animators({ .files = "*.animator", .stage = 1, .bake = &BakeAnimator });
const Recipe s_Clips({ .files = "Clips/*.json", .bake = &BakeClip });
const Recipe s_ShotLists({ .names = { "ShotLists" }, .stage = 1, .bake = &BakeShotLists });
const Recipe s_Shots({ .files = "Clips/Shots/*.json", .bake = &BakeShot });
}
