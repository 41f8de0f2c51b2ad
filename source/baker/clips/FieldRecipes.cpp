/*
 * Makes the clips for fielders, the wicketkeeper and bowlers from the match's own tables, so a new
 * row or action there leads to new clips. BakeTakes goes through the rows of a table and combines
 * each with a take from the library. BakeActions goes through the values of the bowling enum,
 * makes a clip for each side of the wicket, films the first one for the bowler's camera and joins
 * both in one animator. Clips of players go through WriteMade, which also stores their facts.
 */
#include "baker/clips/BowlerCamera.h"
#include "baker/clips/BowlingAction.h"
#include "baker/clips/Catching.h"
#include "baker/clips/ClipBaking.h"
#include "baker/match/TakeRow.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/ClipFile.h"
#include "engine/reflection/Reflect.h"
#include "presentation/cameras/BowlerCameraAnimationClipSO.h"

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

REFLECT(ReleaseLine)
{
    FIELD(over);
    FIELD(round);
    FIELD(from);
}

// The two maps belong together: an action's manner names a style, and that name is the key of its
// release line in styles.
REFLECT(BowlingActions)
{
    FIELD(styles);
    FIELD(actions);
}

namespace
{
// Any value other than right or left counts as both hands.
ContactKind GetContactKind(HandType hand)
{
    return hand == HandType::kRight  ? ContactKind::RightHand
           : hand == HandType::kLeft ? ContactKind::LeftHand
                                     : ContactKind::BothHands;
}

// The match's table lists the balls that are taken, and so the clips.
void BakeTakes(Baking& baking, const std::string& folder)
{
    // Both libraries are read once and serve all rows of the table.
    const auto takes = ReadLibrary<TakeLibrary>(baking, "Takes/*.json");
    const auto poses = ReadPoses(baking);
    for (const TakeRow& row : ReadRecord<std::vector<TakeRow>>(baking))
    {
        const auto take = takes.find(row.does);
        if (take == takes.end())
        {
            // A bad row is skipped and the loop goes on, so that one run reports all wrong names
            // in the table.
            baking.Fail(row.clip + " does \"" + row.does + "\", which isn't in content/Takes. Add it, or correct the name.");
            continue;
        }
        std::string problem;
        // The row decides when and where the ball is taken and with which hand; the take only
        // describes the manner. Without a result, the problem says why.
        if (std::optional<MadeClip> made =
                MakeTake(take->second, { row.seconds, row.reach, GetContactKind(row.hand) }, poses, problem))
            WriteMade(baking, folder + row.GetClipName(), std::move(*made));
        else
            baking.Fail(row.clip + ": " + problem);
    }
}

// Writes the camera's clips and the record that names them. The map's keys are states such as
// "Idle_RO_LR", and they must include those named in the record below. The clips are taken by
// value, because their names are set here.
void WriteCameraClips(Baking& baking, const EnumValue& action, std::map<std::string, Clip> clips)
{
    const auto getPath = [&](const std::string& state) { return "Clips/BowlerCamera/" + action.name + "_" + state; };
    for (auto& [state, clip] : clips)
    {
        clip.name = action.name + "_" + state;
        baking.Write(getPath(state) + ".clip", WriteClip(clip));
    }
    // These paths have no ".clip", while the files above are written with it.
    baking.Write("AnimationClipsSO/BowlerCamera/" + action.name + ".json",
                 WriteJson(BowlerCameraAnimationClipSO{ static_cast<Defines::BowlingAnimType>(action.value),
                                                        { getPath("Idle_RO_LR"), getPath("Idle_RR_LO") },
                                                        { getPath("Follow_RO_LR"), getPath("Follow_RR_LO") },
                                                        getPath("BattingCam") }));
}

// The match loads an action's clip and its camera clips by name.
void BakeActions(Baking& baking)
{
    const auto poses  = ReadPoses(baking);
    const auto table  = ReadRecord<BowlingActions>(baking);
    const auto camera = ReadRecord<BowlerCameraPlan>(baking, "Match/BowlerCamera.json");
    for (const EnumValue& action : Type::Of<Defines::BowlingAnimType>().GetEnumValues())
    {
        const auto manner = table.actions.find(action.name);
        if (manner == table.actions.end() || !table.styles.contains(manner->second.style))
            continue;  // reported by the table's own recipe

        // Several actions can share a style. Its plan is the common movement, which the manner
        // then varies.
        const auto         style = ReadRecord<ClipPlan>(baking, "Clips/Bowling/" + manner->second.style + ".json");
        const ReleaseLine& line  = table.styles.at(manner->second.style);
        AnimatorFile       both;
        for (const BowlingSide side : { BowlingSide::kOverTheWicket, BowlingSide::kRoundTheWicket })
        {
            std::string             problem;
            std::optional<MadeClip> made = MakeBowlingAction(style, manner->second, side, poses, problem);
            // This ends the whole recipe, so later actions aren't made either, unlike a bad row in
            // BakeTakes.
            if (!made)
                return baking.Fail(action.name + ": " + problem);
            // One set of camera clips serves both sides, filmed from over the wicket. The camera
            // needs the place where the ball is released, which is only known once the clip is
            // made, and this must come before the clip is moved away below.
            if (side == BowlingSide::kOverTheWicket)
                WriteCameraClips(baking, action,
                                 FilmBowlingAction(camera, *made, line.GetMark(line.over, made->facts.contactPlace)));
            const std::string clip = GetBowlingClip(action.name, side);
            // The state is called like the last part of the clip's path, but refers to the clip by
            // the whole path.
            both.states.push_back({ .name = clip.substr(clip.rfind('/') + 1), .clip = clip });
            WriteMade(baking, clip, std::move(*made));
        }
        // Written after the loop, because it contains the states of both sides.
        baking.Write("AnimationControllers/Bowler/" + action.name + ".animator", WriteJson(both));
    }
}

const Recipe s_Actions({ .names = { "Data/GamePlay/BowlingActions.json" }, .bake = &BakeActions });
// Fielders and keeper only differ in the table and the folder, which must end with a slash because
// the clip's name is simply appended.
const Recipe s_Fielders({ .names = { "Data/GamePlay/Fielders.json" },
                          .bake  = [](Baking& baking) { BakeTakes(baking, "Clips/Fielding/"); } });
const Recipe s_Keeper({ .names = { "Data/GamePlay/Keeper.json" },
                        .bake  = [](Baking& baking) { BakeTakes(baking, "Clips/Keeping/"); } });
}
