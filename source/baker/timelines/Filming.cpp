/*
 * Turns one shot cue into a camera path with about 15 views per second. The words of the cue are
 * sorted into subjects, a size and moves. A camera object then measures the eyes of the figures
 * once, films the shot from several bearings with these measurements, and the cheapest result
 * wins. A shot has one view for each measured moment, in the same order, and the checks for hidden
 * or lost subjects rely on that. What they find becomes a warning; the shot is returned all the
 * same.
 */
#include "baker/timelines/Filming.h"

#include "baker/Curves.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace
{
constexpr float ViewsPerSecond = 15;
constexpr float EyeHeight      = 1.7f;

struct ShotSize
{
    std::string_view name;
    float            frameMetres;  // the height of the picture at the subject's distance
    float            eyesAt;       // the height of a standing person's eyes in the picture; captions need the lower third
    float            cameraHeight, lensDegrees;
};
// The order matters: Film reads the fourth row, wide, by its index as a limit for the focus.
constexpr ShotSize ShotSizes[] = {
    { "face", 0.75f, 0.62f, 1.66f, 18 }, { "waist", 1.4f, 0.72f, 1.5f, 22 }, { "full", 2.6f, 0.75f, 1.2f, 27 },
    { "wide", 6.5f, 0.58f, 2.4f, 32 },   { "far", 22, 0.45f, 9, 40 },
};
// Film looks these words up in the cue itself. The list only keeps FilmShot from rejecting them as
// unknown.
constexpr std::string_view ShotMoves[] = { "track", "push", "pull", "shake", "sharp" };

class ShotCamera
{
public:
    ShotCamera(const Cue& cue, float until, const ShotSize& size, std::vector<const StagedFigure*> subjects,
               const std::vector<StagedFigure>& figures);

    TimelineShot Film(float bearing) const;

    // Finds the person who most often hides the main subject, or stands close to the camera, and in which part of the views.
    std::pair<float, std::string> FindBlocker(const TimelineShot& shot) const;
    const StagedFigure*           FindOutOfFrame(const TimelineShot& shot) const;

private:
    // Data for one view, measured once for all tried bearings.
    struct Moment
    {
        float                seconds;
        Vector3              middle;  // the average of the subjects' eyes, without small movements
        std::vector<Vector3> eyes;    // of every figure
    };

    Vector3 GetMiddle(float seconds) const;
    float   GetFrameMetres(float bearing) const;
    Vector3 GetEyes(const Moment& moment, const StagedFigure* figure) const
    {
        // The eyes are stored in the order of m_Figures, so the pointer must point into that same
        // vector, not to a copy of a figure.
        return moment.eyes[static_cast<std::size_t>(figure - m_Figures.data())];
    }

    // The cue, the size and the figures are only referenced, so they must outlive the camera.
    const Cue&                             m_Cue;
    const ShotSize&                        m_Size;
    const std::vector<const StagedFigure*> m_Subjects;
    const std::vector<StagedFigure>&       m_Figures;
    std::vector<Moment>                    m_Moments;
};

ShotCamera::ShotCamera(const Cue& cue, float until, const ShotSize& size, std::vector<const StagedFigure*> subjects,
                       const std::vector<StagedFigure>& figures)
    : m_Cue(cue)
    , m_Size(size)
    , m_Subjects(std::move(subjects))
    , m_Figures(figures)
{
    // The camera follows people smoothly, without the movement of their steps. For a flying prop it must be exact.
    constexpr int Neighbours = 4;
    // Nine samples are averaged for each view. For people they reach 0.32 s to both sides, for
    // props only 0.04 s.
    const float   spacing    = m_Subjects.front()->track.GetIsRole() ? 0.08f : 0.01f;

    // At least one step, so that a very short shot still has two views and the division below is
    // valid. A shot of 4 s gets 60 steps and 61 views.
    const long steps = std::max(1L, std::lround((until - *cue.at) * ViewsPerSecond));
    for (long step = 0; step <= steps; ++step)
    {
        Moment moment{ Lerp(*cue.at, until, static_cast<float>(step) / static_cast<float>(steps)), Zero, {} };
        for (int i = -Neighbours; i <= Neighbours; ++i)
            moment.middle += GetMiddle(moment.seconds + spacing * static_cast<float>(i)) / (2.0f * Neighbours + 1);
        for (const StagedFigure& figure : figures)
            moment.eyes.push_back(figure.GetEyes(moment.seconds));
        m_Moments.push_back(std::move(moment));
    }
}

Vector3 ShotCamera::GetMiddle(float seconds) const
{
    // The centre of the box around all eyes, not their mean: eyes at x = 0, 0 and 3 give 1.5, so
    // the outermost subjects get equal room.
    Vector3 least(1e6f), most(-1e6f);
    for (const StagedFigure* subject : m_Subjects)
    {
        least = glm::min(least, subject->GetEyes(seconds));
        most  = glm::max(most, subject->GetEyes(seconds));
    }
    return (least + most) / 2.0f;
}

// The frame for this size, or more if the subjects need it.
float ShotCamera::GetFrameMetres(float bearing) const
{
    constexpr float SideMargin = 0.6f, TopMargin = 0.2f;

    const Vector3 across = FromEulerDegrees({ 0, bearing, 0 }) * Right;
    float         metres = m_Cue.GetOption("frame", m_Size.frameMetres);
    // A single subject keeps the chosen frame. With more, 1.5 m to the side needs a picture 2 *
    // (1.5 + 0.6) = 4.2 m wide, and eyes 0.36 m above the middle of a waist shot need (0.36 + 0.2)
    // / 0.28 = 2 m of height. The largest need of the whole shot counts, so the frame doesn't jump
    // between views.
    for (const Moment& moment : m_Moments)
        for (const StagedFigure* subject : m_Subjects)
            if (const Vector3 off = GetEyes(moment, subject) - moment.middle; m_Subjects.size() > 1)
                metres = std::max({ metres, 2 * (std::abs(glm::dot(off, across)) + SideMargin) / TimelineShot::WidthPerHeight,
                                    (off.y + TopMargin) / (1 - m_Size.eyesAt) });
    return metres;
}

TimelineShot ShotCamera::Film(float bearing) const
{
    constexpr float PushShare = 0.28f, SharpBehindMetres = 2.5f, FarthestFocus = 18, LowestCamera = 0.25f;

    const Moment& halfway  = m_Moments[m_Moments.size() / 2];
    const bool    isPerson = m_Subjects.front()->track.GetIsRole();
    // The bearing is relative to where the first subject faces halfway through the shot. It is
    // read once, so a subject who turns doesn't swing the camera around.
    const float   yaw      = m_Subjects.front()->GetPlace(halfway.seconds).yawDegrees + bearing;
    const float   frame    = GetFrameMetres(yaw);
    // The distance at which the lens covers the frame: 1.4 m at 22 degrees gives 0.7 / tan(11
    // degrees), about 3.6 m.
    const float   distance = frame / 2 / std::tan(m_Cue.GetOption("lens", m_Size.lensDegrees) * RadiansPerDegree / 2);
    const float   height   = m_Cue.GetOption("height", m_Size.cameraHeight);
    const float   push     = m_Cue.GetHas("push") ? PushShare : m_Cue.GetHas("pull") ? -PushShare : 0;
    const float   shake    = frame * (m_Cue.GetHas("shake") ? 0.012f : 0.003f);

    TimelineShot shot{ .at = *m_Cue.at, .until = m_Moments.back().seconds, .take = m_Cue.take };
    for (const Moment& moment : m_Moments)
    {
        const float part = (moment.seconds - shot.at) / (shot.until - shot.at);
        // A push goes from 1.28 to 1 times the distance, a pull from 1 to 1.28. Neither comes
        // closer than the distance at which the subjects just fit.
        const float away = 1 + std::abs(push) / 2 - push * (part - 0.5f);
        // An orbit of 40 degrees runs from -20 to 20 around the bearing, which is reached in the
        // middle of the shot.
        const float turn = yaw + m_Cue.GetOption("orbit", 0) * (part - 0.5f);

        TimelineView view;
        view.position =
            (m_Cue.GetHas("track") ? moment : halfway).middle + FromEulerDegrees({ 0, turn, 0 }) * Forward * (distance * away);
        // This replaces the height of the subjects' eyes, so the options count from the zero level
        // of the scene.
        view.position.y = std::max(LowestCamera, Lerp(height, m_Cue.GetOption("crane", height), SmoothStep(0, 1, part)));
        view.target     = moment.middle;
        // The wider the frame, the more the aim keeps to the standing eye height: 19 % for a face
        // of 0.75 m, 65 % for a full figure of 2.6 m. Then it is lowered to bring the eyes to
        // eyesAt, in a waist shot by 0.22 * 1.4 = 0.31 m.
        if (isPerson)  // a full figure must stay in the picture when he crouches or jumps
            view.target.y =
                Lerp(moment.middle.y, EyeHeight + m_Subjects.front()->GetPlace(moment.seconds).position.y, frame / 4) -
                (m_Size.eyesAt - 0.5f) * frame * away;

        const float t = moment.seconds;
        view.target +=
            shake * Vector3(std::sin(2.3f * t) + 0.5f * std::sin(5.1f * t), std::sin(3.1f * t + 1), std::sin(1.7f * t));
        // Must follow the height and the shake: it uses the real distance to the target, so a
        // raised camera still shows the same number of metres.
        view.fieldOfViewDegrees =
            2 * std::atan(frame * away / 2 / glm::distance(view.position, view.target)) * DegreesPerRadian;

        for (const StagedFigure* subject : m_Subjects)
            view.focusMetres =
                std::max(view.focusMetres, glm::distance(view.position, GetEyes(moment, subject)) + SharpBehindMetres);
        if (m_Cue.GetHas("sharp") || distance > FarthestFocus || frame > ShotSizes[3].frameMetres - 1)
            view.focusMetres = 0;
        shot.views.push_back(view);
    }
    return shot;
}

std::pair<float, std::string> ShotCamera::FindBlocker(const TimelineShot& shot) const
{
    constexpr float BodyRadius = 0.3f, LensClearance = 0.9f, HeadTop = 0.18f;

    const StagedFigure* main    = m_Subjects.front();
    float               blocked = 0;
    std::string         name;
    // Views and moments are paired by index, so the shot must come from Film of this same camera.
    for (std::size_t i = 0; i < m_Moments.size(); ++i)
    {
        const Vector3 from = shot.views[i].position, way = GetEyes(m_Moments[i], main) - from;
        const Vector2 flat(way.x, way.z);
        for (const StagedFigure& other : m_Figures)
        {
            if (&other == main || !other.track.GetIsRole() || !other.GetIsShown(m_Moments[i].seconds))
                continue;
            const Vector3 eyes = GetEyes(m_Moments[i], &other);
            const Vector2 to(eyes.x - from.x, eyes.z - from.z);
            // Seen from above, 0 is at the camera and 1 at the main subject.
            const float   part = glm::dot(to, flat) / glm::dot(flat, flat);
            // Somebody near the camera covers much of the picture, even beside the line of sight.
            const bool    isSubject = std::ranges::count(m_Subjects, &other) > 0;
            // For people who aren't subjects the radius shrinks from 0.9 m at the lens to 0.3 m at
            // the main subject; halfway it is 0.6 m.
            const float   radius    = isSubject ? BodyRadius : Lerp(LensClearance, BodyRadius, part);
            // The last test lets a high camera look over heads: only a line of sight that passes
            // below the top of the head is blocked.
            if (part > -0.05f && part < 1 && glm::distance(to, flat * part) < radius &&
                from.y + way.y * part < eyes.y + HeadTop)
            {
                blocked += 1 / static_cast<float>(m_Moments.size());
                name = other.track.name;
                // One person is enough to block a view. Counting a second one could bring the
                // share above 1.
                break;
            }
        }
    }
    return { blocked, name };
}

const StagedFigure* ShotCamera::FindOutOfFrame(const TimelineShot& shot) const
{
    constexpr float Inside = 0.96f;
    for (std::size_t i = 0; i < m_Moments.size(); ++i)
    {
        const TimelineView& view = shot.views[i];
        const Quaternion    back = glm::conjugate(LookRotation(view.target - view.position));
        const float         half = Inside * std::tan(view.fieldOfViewDegrees * RadiansPerDegree / 2);
        // Multiplying by z instead of dividing also catches eyes behind the camera: z is negative
        // there, so the limit is too, and the test is true.
        for (const StagedFigure* subject : m_Subjects)
            if (const Vector3 seen = back * (GetEyes(m_Moments[i], subject) - view.position);
                std::abs(seen.y) > half * seen.z || std::abs(seen.x) > half * TimelineShot::WidthPerHeight * seen.z)
                return subject;
    }
    return nullptr;
}

TimelineShot FilmFromClearBearing(const ShotCamera& camera, float wanted)
{
    constexpr float Offsets[]     = { 0, 10, -10, 20, -20, 30, -30, 42, -42, 55, -55 };
    constexpr float CostPerDegree = 0.002f;  // small: a passer-by is better than a distant camera

    TimelineShot best;
    float        leastCost = std::numeric_limits<float>::max();
    for (const float offset : Offsets)
    {
        // The offsets grow, so once the turn alone costs as much as the best shot, no later one
        // can win. A free first bearing costs 0 and ends the search at once. If the best cost is
        // 0.1, 42 degrees (0.084) is still tried, but 55 (0.11) isn't.
        if (std::abs(offset) * CostPerDegree >= leastCost)
            break;
        TimelineShot shot = camera.Film(wanted + offset);
        if (const float cost = camera.FindBlocker(shot).first + std::abs(offset) * CostPerDegree; cost < leastCost)
        {
            leastCost = cost;
            best      = std::move(shot);
        }
    }
    return best;
}
}

TimelineShot FilmShot(Baking& baking, const Cue& cue, float until, const std::vector<StagedFigure>& figures,
                      std::vector<std::string>& warnings)
{
    constexpr float MostBlocked = 0.25f;

    std::vector<const StagedFigure*> subjects;
    const ShotSize*                  size = nullptr;
    // The first subject named is the main one: it gives the facing, the line of sight and the name
    // of the shot. If several sizes are given, the last one counts.
    for (const std::string& word : cue.words)
        if (const StagedFigure* figure = FindFigure(figures, word))
            subjects.push_back(figure);
        else if (const auto found = std::ranges::find(ShotSizes, word, &ShotSize::name); found != std::end(ShotSizes))
            size = found;
        else if (std::ranges::count(ShotMoves, word) == 0)
            cue.Fail(baking, "\"" + word + "\" is not in this scene, and no size or move of a shot either. Correct it.");
    // The camera relies on these checks: it reads the first subject without a test and divides by
    // the length of the shot.
    if (subjects.empty() || !size || until <= *cue.at)
    {
        cue.Fail(baking, "A shot needs a moment of its own, a subject and a size: face, waist, full, wide or far.");
        return {};
    }

    const ShotCamera camera(cue, until, *size, subjects, figures);
    TimelineShot     shot = FilmFromClearBearing(camera, cue.GetOption("from", 0));
    shot.name             = fmt::format("{} {}", subjects.front()->track.name, size->name);
    if (const auto [part, blocker] = camera.FindBlocker(shot); part > MostBlocked)
        warnings.push_back(fmt::format("Shot at {} s: {} blocks the view for {:.0f} % of it.", shot.at, blocker, 100 * part));
    if (const StagedFigure* lost = camera.FindOutOfFrame(shot))
        warnings.push_back(fmt::format("Shot at {} s: {} is out of frame.", shot.at, lost->track.name));
    return shot;
}
