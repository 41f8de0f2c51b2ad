#include "baker/clips/BowlingAction.h"
#include "baker/clips/Catching.h"
#include "baker/clips/ClipBaking.h"
#include "baker/match/TakeRow.h"
#include "engine/animation/AnimatorController.h"
#include "engine/reflection/Reflect.h"

REFLECT(TakeKey)
{
    FIELD(at);
    FIELD(pose);
    FIELD(stops);
    FIELD(gives);
}

REFLECT(TakePlan)
{
    FIELD(keys);
    FIELD(travels);
    FIELD(stride);
}

REFLECT(BowlingManner)
{
    FIELD(style);
    FIELD(arm);
    FIELD(leap);
    FIELD(sideOn);
    FIELD(frontArm);
    FIELD(pace);
    FIELD(runUp);
}

namespace
{
// What the table of actions says of them, as far as a clip needs it. Its own recipe checks the rest.
struct BowlingManners
{
    std::map<std::string, BowlingManner> actions;
};
}

REFLECT(BowlingManners)
{
    FIELD(actions);
}

namespace
{
ContactKind GetContactKind(HandType hand)
{
    return hand == HandType::kRight  ? ContactKind::RightHand
           : hand == HandType::kLeft ? ContactKind::LeftHand
                                     : ContactKind::BothHands;
}

// The match's table says which balls are taken, so it also says which clips there are.
void BakeTakes(Baking& baking, const std::string& folder)
{
    const auto takes = ReadLibrary<TakeLibrary>(baking, "Takes/*.json");
    const auto poses = ReadPoses(baking);
    for (const TakeRow& row : ReadRecord<std::vector<TakeRow>>(baking))
    {
        const auto take = takes.find(row.does);
        if (take == takes.end())
        {
            baking.Fail(row.clip + " does \"" + row.does + "\", which isn't in content/Takes. Add it, or correct the name.");
            continue;
        }
        std::string problem;
        if (std::optional<MadeClip> made =
                MakeTake(take->second, { row.seconds, row.reach, GetContactKind(row.hand) }, poses, problem))
            WriteMade(baking, folder + row.GetClipName(), std::move(*made));
        else
            baking.Fail(row.clip + ": " + problem);
    }
}

// The match loads a bowler's action by its name.
void BakeActions(Baking& baking)
{
    const auto                          poses = ReadPoses(baking);
    BowlingManners                      manners;
    [[maybe_unused]] const TextProblems others = ReadJson(baking.ReadText(), manners);
    for (const auto& [action, manner] : manners.actions)
    {
        ClipPlan                            style;
        std::string                         problem;
        [[maybe_unused]] const TextProblems told = ReadJson(baking.ReadText("Clips/Bowling/" + manner.style + ".json"), style);
        std::optional<MadeClip>             made = MakeBowlingAction(style, manner, poses, problem);
        if (!made)
        {
            baking.Fail(action + ": " + problem);
            continue;
        }
        const std::string clip = GetBowlingClip(action);
        WriteMade(baking, clip, std::move(*made));
        baking.Write("AnimationControllers/Bowler/" + action + ".animator",
                     WriteJson(AnimatorFile{ .states = { { .name = action, .clip = clip } } }));
    }
}

const Recipe s_Actions({ .names = { "Data/GamePlay/BowlingActions.json" }, .bake = &BakeActions });
const Recipe s_Fielders({ .names = { "Data/GamePlay/Fielders.json" },
                          .bake  = [](Baking& baking) { BakeTakes(baking, "Clips/Fielding/"); } });
const Recipe s_Keeper({ .names = { "Data/GamePlay/Keeper.json" },
                        .bake  = [](Baking& baking) { BakeTakes(baking, "Clips/Keeping/"); } });
}
