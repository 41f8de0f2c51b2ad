/*
 * Samples each motion file into a clip of the same name, passes on each problem found with its
 * line, and writes the clip even then.
 */
#include "baker/Records.h"
#include "engine/animation/ClipFile.h"
#include "engine/animation/MotionFile.h"

// Clips that are written by hand: "UI/Popup.motion" becomes "UI/Popup.clip".
namespace
{
void BakeMotion(Baking& baking)
{
    const std::string path = baking.GetSubject().substr(0, baking.GetSubject().rfind('.'));
    TextProblems      problems;
    // The clip is named without its folders; if there is no '/', npos + 1 is 0 and the whole path
    // stays.
    const Clip        clip = SampleMotion(ReadRecord<MotionFile>(baking), path.substr(path.rfind('/') + 1), problems);
    for (const TextProblem& problem : problems)
        baking.Fail(problem.line, problem.text);
    baking.Write(path + ".clip", WriteClip(clip));
}

const Recipe s_Motions({ .files = "*.motion", .bake = &BakeMotion });
}
