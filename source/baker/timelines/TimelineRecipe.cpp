#include "baker/Recipe.h"
#include "baker/timelines/Blocking.h"
#include "baker/timelines/Filming.h"
#include "baker/timelines/PropMotion.h"
#include "engine/reflection/Json.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

// Turns "CutScenes/Toss.timeline" into the Timeline "CutScenes/Toss", and puts its clips into a folder of that name.
namespace
{
constexpr float SecondsPerCheck = 0.1f;

Vector3 OnGround(Vector3 place)
{
    return { place.x, 0, place.z };
}

// Reports each pair of people once, when they first touch.
void CheckOverlaps(const Screenplay& play, const std::vector<StagedFigure>& people, std::vector<std::string>& warnings)
{
    constexpr float ClosestPeople = 0.42f, ClosestObstacle = 0.3f;

    std::map<std::string, float> touches;
    for (float now = 0; now <= play.seconds; now += SecondsPerCheck)
    {
        std::vector<std::pair<const std::string*, Vector3>> earlier;
        for (const StagedFigure& person : people)
        {
            if (!person.GetIsShown(now))
                continue;
            const std::string& name = person.track.name;
            const Vector3      hips = OnGround(person.GetBone(Bone::Root, now));
            for (const auto& [other, place] : earlier)
                if (glm::distance(hips, place) < ClosestPeople)
                    touches.try_emplace(fmt::format("{} and {} overlap", *other, name), now);
            for (const Vector3 obstacle : play.obstacles)
                if (glm::distance(hips, obstacle) < ClosestObstacle)
                    touches.try_emplace(name + " walks through an obstacle", now);
            earlier.emplace_back(&name, hips);
        }
    }
    for (const auto& [what, seconds] : touches)
        warnings.push_back(fmt::format("{} at {:.1f} s.", what, seconds));
}

bool GetHasMoved(const StagedFigure& person, float from, float until)
{
    constexpr float StillMetres = 0.03f;

    const auto getMetres = [&](auto getPlace) { return glm::distance(getPlace(from), getPlace(until)); };
    return getMetres([&](float now) { return person.GetBone(Bone::Root, now); }) > StillMetres ||
           getMetres([&](float now) { return person.GetEyes(now); }) > StillMetres ||
           getMetres([&](float now) { return person.GetPalm(Side::Right, now); }) > StillMetres ||
           getMetres([&](float now) { return person.GetPalm(Side::Left, now); }) > StillMetres;
}

// Actors who celebrate keep moving, or they look like statues, except those with a pose of their own, as at a table.
void CheckJoy(const Screenplay& play, const std::vector<StagedFigure>& people, std::vector<std::string>& warnings)
{
    constexpr float LongestSeconds = 1.4f;

    for (const StagedFigure& person : people)
    {
        const Cue& entrance = play.Find(person.track.name)->entrance;
        if (!entrance.GetHas("glad") || entrance.GetHas("stands"))
            continue;
        float movedAt = 0;
        for (float now = 0; now <= play.seconds; now += SecondsPerCheck)
            if (!person.GetIsShown(now) || GetHasMoved(person, movedAt, now))
                movedAt = now;
            else if (now - movedAt > LongestSeconds)
            {
                warnings.push_back(fmt::format("{} is glad, but stands still at {:.1f} s.", person.track.name, movedAt));
                break;
            }
    }
}

std::vector<Vector3> FindBusyPlaces(const Timeline& timeline, const std::vector<StagedFigure>& figures)
{
    constexpr float HeadHeight = 2.2f, SecondsPerLine = 0.5f;

    std::set<std::pair<long, long>> metres;
    const auto                      add = [&](Vector3 place) { metres.emplace(std::lround(place.x), std::lround(place.z)); };
    for (const StagedFigure& figure : figures)
        for (float now = 0; now <= timeline.seconds && !figure.track.isSpot; now += SecondsPerCheck)
            add(figure.GetPlace(now).position);
    for (const TimelineShot& shot : timeline.shots)
        for (float now = shot.at; now < shot.until + SecondsPerLine; now += SecondsPerLine)
        {
            const TimelineView view = shot.GetView(now);
            for (Vector3 place = view.position; place != view.target; place = MoveTowards(place, view.target, 1))
                if (place.y < HeadHeight)
                    add(place);
        }

    std::vector<Vector3> places;
    for (const auto& [x, z] : metres)
        places.emplace_back(x, 0, z);
    return places;
}

// The text's own signals, and the events of played clips that the text declares as signals.
TimelineTrack MakeSignals(const Screenplay& play, const std::vector<StagedFigure>& figures)
{
    TimelineTrack track{ .name = "signals" };
    for (const Cue& cue : play.signals)
        track.signals.push_back({ *cue.at, cue.GetWord(0), cue.GetWord(1) });
    for (const StagedFigure& figure : figures)
        for (std::size_t i = 0; i < figure.clips.size(); ++i)
            for (const ClipEvent& event : figure.clips[i].events)
            {
                const TimelineClip& entry = figure.track.clips[i];
                const std::string*  text  = std::get_if<std::string>(&event.argument);
                if (play.signalNames.contains(event.method) && event.seconds >= entry.from)
                    track.signals.push_back(
                        { entry.at + (event.seconds - entry.from) / entry.speed, event.method, text ? *text : "" });
            }
    std::ranges::stable_sort(track.signals, {}, &TimelineSignal::at);
    return track;
}

void BakeTimeline(Baking& baking)
{
    const std::string path = baking.GetSubject().substr(0, baking.GetSubject().rfind('.'));
    const Screenplay  play = ReadScreenplay(baking);
    if (play.seconds <= 0)
        return;

    Timeline                        timeline{ .seconds = play.seconds,
                                              .bones   = { Skeleton::Get(Bone::MainRoot).path, Skeleton::Get(Bone::Neck).path,
                                                           Skeleton::Get(Bone::Head).path } };
    const std::vector<StagedFigure> people = StagePeople(baking, play, path, timeline.warnings);
    CheckOverlaps(play, people, timeline.warnings);
    CheckJoy(play, people, timeline.warnings);

    std::vector<StagedFigure> figures = people;
    for (const CastEntry& entry : play.cast)
        if (entry.kind != CastEntry::Kind::Person)
            figures.push_back(StageProp(baking, play, entry, people, path));

    for (std::size_t i = 0; i < play.shots.size(); ++i)
    {
        const bool isLast = i + 1 == play.shots.size() || play.shots[i + 1].take != play.shots[i].take;
        timeline.shots.push_back(
            FilmShot(baking, play.shots[i], isLast ? play.seconds : *play.shots[i + 1].at, figures, timeline.warnings));
    }
    for (const Cue& mark : play.marks)
        timeline.marks[mark.GetWord(0)] = *mark.at;
    for (const StagedFigure& figure : figures)
        timeline.tracks.push_back(figure.track);
    timeline.tracks.push_back(MakeSignals(play, figures));
    timeline.busyPlaces = FindBusyPlaces(timeline, figures);
    baking.Write(path + ".json", WriteJson(timeline));
}

const Recipe s_Timelines({ .files = "*.timeline", .stage = 1, .bake = &BakeTimeline });
}
