#include "baker/timelines/Blocking.h"

#include "baker/clips/ClipBaking.h"
#include "baker/timelines/Performance.h"
#include "engine/animation/ClipFile.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace
{
constexpr float Forever = 1e6f;

// Gestures for two people are posed for this distance; the hands adapt to other distances.
constexpr float GreetingMetres = 0.9f, NearestGreeting = 0.6f, FarthestGreeting = 1.25f;

const std::map<std::string, float, std::less<>> MetresPerSecond{ { "walk", 1.4f }, { "jog", 3.1f }, { "run", 5.0f } };

// A value from 0 to 1 that is the same in every bake, and very different for similar names.
float GetPhaseOf(const std::string& name)
{
    constexpr float GoldenRatio = 0.618034f;
    float           sum         = 0;
    for (const char letter : name)
        sum += static_cast<float>(letter);
    return std::fmod(sum * GoldenRatio, 1.0f);
}

class Blocking
{
public:
    Blocking(Baking& baking, const Screenplay& play);

    std::vector<StagedFigure> Stage(const std::string& folder, std::vector<std::string>& warnings);

private:
    struct Person
    {
        const CastEntry* entry;
        Performance      performance;
        StagedFigure     figure;
    };

    // Cues that can only be solved when the walks of all people are known.
    struct Pending
    {
        const Cue*  cue;
        std::size_t person;
        float       at;
    };

    void  AddPerson(const CastEntry& entry);
    float ReadCue(Person& person, const Cue& cue, float at);  // returns when the cue has finished
    float Walk(Person& person, const Cue& cue, float at);
    float Play(Person& person, const Cue& cue, float at);
    void  Look(Person& person, const Cue& cue, float at, const std::string& target);
    void  Face(const Pending& pending);
    void  Greet(const Pending& pending);
    void  HoldBalls(Person& person);
    void  AddPlayed(Person& person, TimelineClip entry, const Cue& cue);
    void  Perform(Person& person, const std::string& folder, std::vector<std::string>& warnings);
    void  Wait(Person& person, float at, std::vector<std::string>& warnings);

    Gesture  MakeGesture(const Cue& cue, const std::string& name, float at);
    BodyPose FindPose(const Cue& cue, const std::string& name);
    Person*  FindPerson(const std::string& name);
    Vector3  FindPlace(const Cue& cue, const std::string& name, float at);
    float    FindFirstFacing(const Person& person);

    Baking&              m_Baking;
    const Screenplay&    m_Play;
    PoseLibrary          m_Poses;
    std::vector<Person>  m_People;
    std::vector<Pending> m_Pending;
};

Blocking::Blocking(Baking& baking, const Screenplay& play)
    : m_Baking(baking)
    , m_Play(play)
    , m_Poses(ReadPoses(baking))
{
    m_Poses.merge(ReadLibrary<PoseLibrary>(baking, "Acts/*.json"));
}

std::vector<StagedFigure> Blocking::Stage(const std::string& folder, std::vector<std::string>& warnings)
{
    for (const CastEntry& entry : m_Play.cast)
        if (entry.kind == CastEntry::Kind::Person)
            AddPerson(entry);
    for (const Pending& pending : m_Pending)
        pending.cue->verb == "greet" ? Greet(pending) : Face(pending);

    std::vector<StagedFigure> figures;
    for (Person& person : m_People)
    {
        Perform(person, folder, warnings);
        std::ranges::stable_sort(person.figure.track.looks, {}, &TimelineLook::at);
        if (!person.figure.clips.empty())
            figures.push_back(std::move(person.figure));
    }
    return figures;
}

void Blocking::AddPerson(const CastEntry& entry)
{
    const Cue&    entrance    = entry.entrance;
    const Vector3 start       = entrance.GetPlace({ entrance.numbers[0], entrance.GetOption("up", 0), entrance.numbers[1] });
    Person&       person      = m_People.emplace_back(Person{ &entry, { Route(start) }, { { .name = entry.name } } });
    person.performance.hasBat = m_Play.batsmen.contains(entry.name);
    person.performance.phase  = GetPhaseOf(entry.name);
    if (const auto stands = std::ranges::find(entrance.words, "stands"); entrance.words.end() - stands > 1)
        person.performance.rest = FindPose(entrance, stands[1]);
    if (entrance.GetHas("seated"))
        person.performance.rest = SitDown(person.performance.rest);
    person.performance.mood = { entrance.GetHas("glad"), entrance.GetHas("dismayed"), 0 };
    if (entrance.GetWord(0) == "facing")
        Look(person, entrance, 0, entrance.GetWord(1));

    float done = 0;
    for (const Cue& cue : entry.cues)
        done = ReadCue(person, cue, cue.at.value_or(done));
}

float Blocking::ReadCue(Person& person, const Cue& cue, float at)
{
    constexpr float TurnSeconds = 0.6f, GreetAfterSeconds = 0.15f;

    if (MetresPerSecond.contains(cue.verb))
        return Walk(person, cue, at);
    if (cue.verb == "play")
        return Play(person, cue, at);
    if (cue.verb == "do")
        return person.performance.gestures.emplace_back(MakeGesture(cue, cue.GetWord(0), at)).GetEnd();
    if (cue.verb == "face")
    {
        m_Pending.push_back({ &cue, m_People.size() - 1, at });
        return at + TurnSeconds;
    }
    if (cue.verb == "greet")
    {
        m_Pending.push_back({ &cue, m_People.size() - 1, cue.at ? at : at + GreetAfterSeconds });
        return MakeGesture(cue, cue.GetWord(1), m_Pending.back().at).GetEnd();
    }
    if (cue.verb == "look")
        Look(person, cue, at, cue.GetWord(0));
    else if (!ReadVisibility(cue, at, person.figure.track))
        cue.Fail(m_Baking,
                 "A person can walk, jog, run, face, do, greet, look, play, show or hide. Correct \"" + cue.verb + "\".");
    return at;
}

float Blocking::Walk(Person& person, const Cue& cue, float at)
{
    constexpr float FastestMetresPerSecond = 8;

    Route& route = person.performance.route;
    if (at < route.GetLastArrival())
        cue.Fail(m_Baking,
                 fmt::format("He is walking until {:.1f} s. Begin later, or write \"then\".", route.GetLastArrival()));

    std::vector<Vector3> points;
    for (std::size_t i = 0; i + 1 < cue.numbers.size(); i += 2)
        points.push_back(cue.GetPlace({ cue.numbers[i], route.GetLastPlace().y, cue.numbers[i + 1] }));
    if (const std::string other = cue.GetWord(0); !other.empty() && other != "backwards")
    {
        const Vector3 from = points.empty() ? route.GetLastPlace() : points.back();
        Vector3       goal = FindPlace(cue, other, Forever);
        goal.y             = from.y;
        points.push_back(MoveTowards(goal, from, cue.GetOption("gap", GreetingMetres)));
        Look(person, cue, at, other);
    }
    if (points.empty() || cue.numbers.size() % 2 != 0)
        cue.Fail(m_Baking, "A walk needs places, each as x and z, or somebody to go to.");

    Route::Pace pace{ .metresPerSecond = cue.GetOption("speed", MetresPerSecond.at(cue.verb)),
                      .isBackwards     = cue.GetHas("backwards") };
    if (cue.options.contains("until"))
        pace.arrivesAt = cue.GetOption("until", 0);
    const float arrival = route.AddWalk(at, std::move(points), pace);
    if (route.GetTopSpeed() > FastestMetresPerSecond)
        cue.Fail(m_Baking, fmt::format("Nobody runs {:.1f} m/s. Give him more time.", route.GetTopSpeed()));
    return arrival;
}

float Blocking::Play(Person& person, const Cue& cue, float at)
{
    const std::size_t count = person.figure.clips.size();
    AddPlayed(person,
              { .at         = at,
                .clip       = cue.GetWord(0),
                .from       = cue.GetOption("from", 0),
                .speed      = cue.GetOption("speed", 1),
                .isMirrored = cue.GetHas("mirrored") },
              cue);
    if (person.figure.clips.size() == count)
        return at;
    const TimelineClip& entry = person.figure.track.clips.back();
    return at + (person.figure.clips.back().seconds - entry.from) / entry.speed;
}

void Blocking::AddPlayed(Person& person, TimelineClip entry, const Cue& cue)
{
    const std::string         file = entry.clip + ".clip";
    const std::optional<Clip> clip = m_Baking.FindMade(file).empty() ? std::nullopt : ReadClip(m_Baking.ReadMade(file));
    if (!clip)
        return cue.Fail(m_Baking, "There is no clip \"" + entry.clip + "\". Add it to content/Clips, or correct the name.");

    if (clip->isLooping && entry.from == 0)
        entry.from = clip->seconds * person.performance.phase;
    entry.start = TimelinePlace{};
    person.figure.track.clips.push_back(std::move(entry));
    person.figure.clips.push_back(*clip);
}

void Blocking::Look(Person& person, const Cue& cue, float at, const std::string& target)
{
    if (target != "ahead" && !m_Play.Find(target))
        return cue.Fail(m_Baking, "\"" + target + "\" is not in this scene. Place it, or write \"look ahead\".");
    person.figure.track.looks.push_back({ at, target == "ahead" ? "" : target });
}

void Blocking::Face(const Pending& pending)
{
    constexpr float AheadSeconds = 0.6f;  // people turn to where the other person will be by then

    const Cue& cue    = *pending.cue;
    Person&    person = m_People[pending.person];
    Route&     route  = person.performance.route;
    if (!cue.numbers.empty())
        return route.AddTurn(pending.at, cue.numbers[0] + cue.originYawDegrees);

    const float done = pending.at + AheadSeconds;
    route.AddTurn(pending.at, GetBearing(FindPlace(cue, cue.GetWord(0), done) - route.GetPlace(done)));
    Look(person, cue, pending.at, cue.GetWord(0));
}

void Blocking::Greet(const Pending& pending)
{
    constexpr float TurnAheadSeconds = 1, ReachingMetres = 0.33f;

    const Cue& cue   = *pending.cue;
    Person&    first = m_People[pending.person];
    Person*    other = FindPerson(cue.GetWord(0));
    if (!other)
        return cue.Fail(m_Baking, "\"" + cue.GetWord(0) + "\" is not in this scene. Write \"greet ROLE ACT\".");

    Gesture       gesture = MakeGesture(cue, cue.GetWord(1), pending.at);
    const float   middle  = (gesture.at + gesture.GetEnd()) / 2;
    const Vector3 way     = other->performance.route.GetPlace(middle) - first.performance.route.GetPlace(middle);
    const float   metres  = glm::length(way);
    if (metres < NearestGreeting || metres > FarthestGreeting)
        return cue.Fail(m_Baking,
                        fmt::format("At {:.1f} s they are {:.2f} m apart and their hands miss. Let him walk to {} first.",
                                    middle, metres, other->entry->name));

    for (PoseKey& key : gesture.keys)
        for (ArmPose& arm : key.pose.arms)
            if (arm.hand.z > ReachingMetres)
                arm.hand.z += (metres - GreetingMetres) / 2;
    const float turnsAt = std::max(0.0f, pending.at - TurnAheadSeconds);
    for (const auto& [one, partner, direction] : { std::tuple(&first, other, way), std::tuple(other, &first, -way) })
    {
        one->performance.gestures.push_back(gesture);
        one->performance.route.AddTurn(turnsAt, GetBearing(direction));
        Look(*one, cue, turnsAt, partner->entry->name);
    }
}

// Moves balls into the hands. Other props are placed by the poses.
void Blocking::HoldBalls(Person& person)
{
    for (const CastEntry& prop : m_Play.cast)
    {
        if (prop.kind != CastEntry::Kind::Prop || prop.entrance.GetWord(1) != "Props/Ball")
            continue;
        Grip* last = nullptr;
        float done = 0;
        for (const Cue& cue : prop.cues)
        {
            const float at = cue.at.value_or(done);
            done           = at + cue.GetOption("for", 0);
            if (last)
                last->until = at;
            last = nullptr;
            if (cue.GetWord(0) == person.entry->name && !cue.GetHas("both"))
                last = &person.performance.grips.emplace_back(Grip{ .side    = cue.GetHas("left") ? Side::Left : Side::Right,
                                                                    .from    = done,
                                                                    .until   = Forever,
                                                                    .fingers = FindPose(cue, "RoundBall").arms[0] });
        }
    }
}

void Blocking::Perform(Person& person, const std::string& folder, std::vector<std::string>& warnings)
{
    Performance&  performance = person.performance;
    StagedFigure& figure      = person.figure;
    const Cue&    entrance    = person.entry->entrance;
    const bool    performs    = !performance.route.GetIsStill() || !performance.gestures.empty() || entrance.GetHas("stands") ||
                          entrance.GetHas("seated") || performance.mood != Zero;
    performance.route.Finish(FindFirstFacing(person));
    TimelinePlace start{ 0, performance.route.GetPlace(0), performance.route.GetFacing(0) };

    if (performs && !figure.clips.empty())
        entrance.Fail(m_Baking, "A role either plays finished clips, or walks and acts. Remove one of the two.");
    if (!performs && figure.clips.empty())
        AddPlayed(person,
                  { .clip       = performance.hasBat ? "Clips/Batting/RunnerIdle" : "Clips/Fielding/Idle",
                    .isMirrored = performance.hasBat },
                  entrance);
    if (performs)
    {
        HoldBalls(person);
        MadeClip made = MakeClip(performance, m_Play.seconds);
        for (const std::string& problem : made.problems)
            warnings.push_back(figure.track.name + ": " + problem);
        made.clip.name     = figure.track.name;
        figure.track.clips = { { .clip = folder + "/" + figure.track.name } };
        figure.clips       = { std::move(made.clip) };
        m_Baking.Write(figure.track.clips[0].clip + ".clip", WriteClip(figure.clips[0]));
        for (const float at : m_Play.GetWaits())
            Wait(person, at, warnings);
    }

    // Each clip begins where the previous one has ended.
    for (std::size_t i = 0; i < figure.clips.size(); ++i)
    {
        constexpr float Instant     = 0.001f;
        figure.track.clips[i].start = start;
        if (i + 1 < figure.clips.size())
            start = figure.GetPlace(figure.track.clips[i + 1].at - Instant);
    }
}

void Blocking::Wait(Person& person, float at, std::vector<std::string>& warnings)
{
    constexpr float SettlingSeconds = 0.6f;

    const Route&   route = person.performance.route;
    TimelineTrack& track = person.figure.track;
    if (route.GetRunning(at) > 0 || route.GetIsTurningOnSpot(at))
        warnings.push_back(fmt::format("{} still moves at {:.1f} s, where the scene may wait.", track.name, at));
    const std::string name = fmt::format("{} waits {}", track.clips[0].clip, track.waits.size() + 1);
    track.waits.push_back({ .at           = at,
                            .clip         = name,
                            .blendSeconds = SettlingSeconds,
                            .start        = TimelinePlace{ at, route.GetPlace(at), route.GetFacing(at) } });
    m_Baking.Write(name + ".clip", WriteClip(MakeWait(person.performance, at).clip));
}

Gesture Blocking::MakeGesture(const Cue& cue, const std::string& name, float at)
{
    constexpr float PoseSeconds = 1;

    Gesture    gesture{ .at = at };
    const auto act = m_Play.acts.find(name);
    if (act == m_Play.acts.end())
    {
        gesture.keys = { { 0, FindPose(cue, name) } };
        gesture.Stretch(cue.GetOption("for", PoseSeconds), false);
    }
    else
    {
        const Cue& poses = act->second;
        for (std::size_t i = 0; i < poses.numbers.size(); ++i)
            gesture.keys.push_back({ poses.numbers[i] / cue.GetOption("speed", 1), FindPose(poses, poses.words[i + 1]) });
        gesture.Stretch(cue.GetOption("for", 0), poses.words[1] == poses.words.back());
    }
    if (cue.GetHas("mirrored"))
        for (PoseKey& key : gesture.keys)
            key.pose = Mirror(key.pose);
    return gesture;
}

BodyPose Blocking::FindPose(const Cue& cue, const std::string& name)
{
    std::string                   problem;
    const std::optional<BodyPose> pose = ResolvePose({ .from = name }, m_Poses, problem);
    if (!pose || name.empty())
        cue.Fail(m_Baking, "There is no act or pose \"" + name + "\". Add it to content/Acts, or correct the name.");
    return pose.value_or(GetStandingPose());
}

Blocking::Person* Blocking::FindPerson(const std::string& name)
{
    const auto found = std::ranges::find(m_People, name, [](const Person& person) { return person.entry->name; });
    return found == m_People.end() ? nullptr : &*found;
}

Vector3 Blocking::FindPlace(const Cue& cue, const std::string& name, float at)
{
    if (const Person* person = FindPerson(name))
        return person->performance.route.GetPlace(at);
    if (const CastEntry* thing = m_Play.Find(name); thing && thing->entrance.numbers.size() == 3)
    {
        const std::vector<float>& numbers = thing->entrance.numbers;
        return thing->entrance.GetPlace({ numbers[0], numbers[1], numbers[2] });
    }
    cue.Fail(m_Baking, "\"" + name + "\" has no place yet. Place it further up, or correct the name.");
    return Zero;
}

float Blocking::FindFirstFacing(const Person& person)
{
    const Cue& entrance = person.entry->entrance;
    if (entrance.GetWord(0) == "facing")
        return GetBearing(FindPlace(entrance, entrance.GetWord(1), 0) - person.performance.route.GetPlace(0));
    return entrance.GetOption("facing", 0) + entrance.originYawDegrees;
}
}

std::vector<StagedFigure> StagePeople(Baking& baking, const Screenplay& play, const std::string& folder,
                                      std::vector<std::string>& warnings)
{
    return Blocking(baking, play).Stage(folder, warnings);
}

bool ReadVisibility(const Cue& cue, float at, TimelineTrack& track)
{
    if (cue.verb == "show")
        track.shown.push_back({ at, Forever });
    else if (cue.verb != "hide")
        return false;
    else if (track.shown.empty())
        track.shown.push_back({ 0, at });
    else
        track.shown.back().until = at;
    return true;
}
