/*
 * Turns the cues of a prop or spot into a track. Each cue that moves it becomes a move that starts
 * from the pose the previous one has reached by then, and the moves are sampled into a clip at
 * even steps. Hands are read from the people's figures, so the people must be staged first. A prop
 * without moves gets a fixed place and no clip.
 */
#include "baker/timelines/PropMotion.h"

#include "baker/Curves.h"
#include "baker/Recipe.h"
#include "baker/timelines/Blocking.h"
#include "engine/animation/ClipFile.h"

#include <cmath>

namespace
{
struct PropPose
{
    Vector3 position   = Zero;
    float   yawDegrees = 0, pitchDegrees = 0;
};

// From `at` on, the prop moves from its place to a hand or another place, and stays there.
struct PropMove
{
    const Cue*          cue;
    float               at, seconds;
    const StagedFigure* holder;  // null: it moves to the cue's place, or stays
    PropPose            from;

    PropPose GetGoal(float now) const
    {
        // The goal is computed anew for each moment, so a held prop follows the hand. Without a
        // holder or three numbers it stays where the move began.
        if (!holder)
        {
            const std::vector<float>& to = cue->numbers;
            return { to.size() == 3 ? cue->GetPlace({ to[0], to[1], to[2] }) : from.position, from.yawDegrees };
        }
        const Vector3 right = holder->GetPalm(Side::Right, now), left = holder->GetPalm(Side::Left, now);
        return { cue->GetHas("both")   ? (right + left) / 2.0f
                 : cue->GetHas("left") ? left
                                       : right,
                 holder->GetPlace(now).yawDegrees };
    }

    PropPose GetPose(float now) const
    {
        const bool     flies = cue->verb == "fly";
        const float    part  = seconds > 0 ? Clamp01((now - at) / seconds) : 1;
        const float    eased = flies ? part : SmoothStep(0, 1, part);
        // A flying prop aims at the place where the hand will be on arrival, so its path doesn't
        // bend after the hand. After that it follows the hand like a held one.
        const PropPose goal  = GetGoal(flies ? std::max(now, at + seconds) : now);
        // The arc is highest halfway: a peak of 2 m adds 1.5 m at a quarter of the way and 2 m at
        // half. The remainder takes the short way round, so from 350 to 10 degrees it turns by 20,
        // not by -340.
        return { glm::mix(from.position, goal.position, eased) + Up * (cue->GetOption("peak", 0) * 4 * part * (1 - part)),
                 from.yawDegrees + std::remainder(goal.yawDegrees - from.yawDegrees, 360.0f) * eased,
                 360 * cue->GetOption("spin", 0) * part };
    }
};

Clip SampleProp(const PropPose& first, const std::vector<PropMove>& moves, float seconds)
{
    Clip       clip{ .seconds = seconds };
    ClipTrack& track   = clip.tracks.emplace_back();
    const long count   = std::lround(seconds / clip.secondsPerKey);
    // Adjusts the step so that the last key falls exactly on the end: 1.04 s at steps of 0.1 s
    // becomes 10 steps of 0.104 s.
    clip.secondsPerKey = seconds / static_cast<float>(count);
    for (long key = 0; key <= count; ++key)
    {
        const float now  = clip.secondsPerKey * static_cast<float>(key);
        PropPose    pose = first;
        // The last move that has begun wins, so the moves must be in order of time.
        for (const PropMove& move : moves)
            if (move.at <= now)
                pose = move.GetPose(now);
        track.positions.push_back(pose.position);
        track.rotations.push_back(FromEulerDegrees({ pose.pitchDegrees, pose.yawDegrees, 0 }));
    }
    return clip;
}

std::vector<PropMove> ReadMoves(Baking& baking, const CastEntry& prop, const std::vector<StagedFigure>& people,
                                const PropPose& first, TimelineTrack& track)
{
    constexpr float TakingSeconds = 0.25f;

    std::vector<PropMove> moves;
    float                 done = 0;
    for (const Cue& cue : prop.cues)
    {
        // A cue without a time starts when the previous move is done. Showing and hiding don't
        // change that time.
        const float at = cue.at.value_or(done);
        if (ReadVisibility(cue, at, track))
            continue;
        const StagedFigure* holder = FindFigure(people, cue.GetWord(0));
        if (cue.verb != "held" && cue.verb != "fly" && cue.verb != "move" && cue.verb != "stay")
            cue.Fail(baking, "A prop can be held, fly, move, stay, show or hide. Correct \"" + cue.verb + "\".");
        else if (!holder && cue.numbers.size() != 3 && cue.verb != "stay")
            cue.Fail(baking, "Name a role of this scene, or a place as x, y and z.");

        // If the previous move is still under way, this one starts from the pose reached so far,
        // so the prop doesn't jump.
        const PropPose from = moves.empty() ? first : moves.back().GetPose(at);
        // A move at the very start takes no time by default, so the prop is already in place in
        // the first key. The move keeps pointers to the cue and the holder, which must outlive it.
        moves.push_back({ &cue, at, cue.GetOption("for", at > 0 ? TakingSeconds : 0), holder, from });
        done = at + moves.back().seconds;
    }
    return moves;
}
}

StagedFigure StageProp(Baking& baking, const Screenplay& play, const CastEntry& prop, const std::vector<StagedFigure>& people,
                       const std::string& folder)
{
    const Cue&   entrance = prop.entrance;
    StagedFigure figure{ { .name = prop.name, .prop = entrance.GetWord(1), .isSpot = prop.kind == CastEntry::Kind::Spot } };
    if (!figure.track.isSpot && baking.Find(figure.track.prop + ".scene").empty())
        entrance.Fail(baking, "There is no prop \"" + figure.track.prop + "\". Add its .scene file, or correct the name.");

    const std::vector<float>&   at = entrance.numbers;
    const PropPose              first{ entrance.GetPlace(at.empty() ? Zero : Vector3(at[0], at[1], at[2])),
                          entrance.GetOption("facing", 0) + entrance.originYawDegrees };
    const std::vector<PropMove> moves = ReadMoves(baking, prop, people, first, figure.track);
    if (moves.empty())
    {
        // Cues that only show or hide the prop also end here; ReadMoves has already passed them to
        // the track.
        figure.track.places = { { 0, first.position, first.yawDegrees } };
        return figure;
    }

    figure.track.clips = { { .clip = folder + "/" + prop.name } };
    figure.clips       = { SampleProp(first, moves, play.seconds) };
    baking.Write(figure.track.clips[0].clip + ".clip", WriteClip(figure.clips[0]));
    return figure;
}
