#include "baker/TableFile.h"
#include "baker/match/ClipContact.h"
#include "data/tables/BattingTables.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "match/batting/BattingGrid.h"

#include <fmt/format.h>

#include <set>

namespace
{
using Defines::JoystickDirection;
using Defines::ProShotType;
using Defines::ShotType;

// The fastest ball arrives after 0.4 seconds, and a shot can only start after its release.
constexpr float LatestContactSeconds = 0.38f;

struct Flight
{
    float degreesUp = 0, speed = 0;
};

struct Edge
{
    float degreesUp = 0, direction = 0, speed = 0;
};

struct ShotPlan
{
    std::string clip;
    float       to        = 0;     // direction in degrees
    Vector3     contact   = Zero;  // metres to the leg side of middle stump, up, and towards the bowler
    bool        isFlick   = false;
    bool        isDefence = false;
};

// Shots of one family and foot have similar flights.
struct ShotGroup
{
    ShotType              family     = ShotType::Push;
    ProShotType           foot       = ProShotType::Frontfoot;
    float                 seconds    = 0;
    Vector2               reach      = Vector2(0);  // how far a ball may be from the contact, sideways and up
    float                 aim        = 0;           // degrees to either side of the shot's direction
    bool                  isCrossBat = false;       // its edges fly in the shot's direction, not to the slips
    Flight                early, earlyPerfect, perfect, latePerfect, late;
    Edge                  outsideEdge, insideEdge;
    std::vector<ShotPlan> shots;
};

// Another movement for the same ball: only the batsman looks different.
struct VariantPlan
{
    std::string clip;
    std::string like;  // the clip of the other shot
};

struct DirectionPlan
{
    JoystickDirection stick = JoystickDirection::Centre;
    int               from = 0, to = 0;
    float             liked = 1;  // the part of suitable balls for which the computer considers it
    float             drive = 1;  // multiplies the speed of a perfect stroke
};

struct Reachable
{
    float off = 0, leg = 0, up = 0;
};

struct ShotsFile
{
    std::vector<DirectionPlan> directions;
    Reachable                  reachable;
    float                      swingSeconds = 0.2f;
    std::vector<ShotGroup>     groups;
    std::vector<VariantPlan>   variants;
};
}

REFLECT(Flight)
{
    FIELD(degreesUp);
    FIELD(speed);
}

REFLECT(Edge)
{
    FIELD(degreesUp);
    FIELD(direction);
    FIELD(speed);
}

REFLECT(ShotPlan)
{
    FIELD(clip);
    FIELD(to);
    FIELD(contact);
    FIELD(isFlick);
    FIELD(isDefence);
}

REFLECT(ShotGroup)
{
    FIELD(family);
    FIELD(foot);
    FIELD(seconds);
    FIELD(reach);
    FIELD(aim);
    FIELD(isCrossBat);
    FIELD(early);
    FIELD(earlyPerfect);
    FIELD(perfect);
    FIELD(latePerfect);
    FIELD(late);
    FIELD(outsideEdge);
    FIELD(insideEdge);
    FIELD(shots);
}

REFLECT(VariantPlan)
{
    FIELD(clip);
    FIELD(like);
}

REFLECT(DirectionPlan)
{
    FIELD(stick);
    FIELD(from);
    FIELD(to);
    FIELD(liked);
    FIELD(drive);
}

REFLECT(Reachable)
{
    FIELD(off);
    FIELD(leg);
    FIELD(up);
}

REFLECT(ShotsFile)
{
    FIELD(directions);
    FIELD(reachable);
    FIELD(swingSeconds);
    FIELD(groups);
    FIELD(variants);
}

namespace
{
struct Shot
{
    const ShotGroup*   group = nullptr;
    ShotPlan           plan;
    BatsmanShotData    row;
    Vector2            contact = Vector2(0);  // its place in the batting grid
    std::optional<int> like;                  // the number of the shot that this is a variant of
};

// Turns "CoverDrive" into "Cover drive".
std::string GetShotName(const std::string& clip)
{
    std::string name;
    for (const char letter : clip)
    {
        const bool beginsWord = std::isupper(static_cast<unsigned char>(letter)) && !name.empty();
        name += beginsWord ? std::string{ ' ', static_cast<char>(std::tolower(letter)) } : std::string(1, letter);
    }
    return name;
}

// The batsman stands 8.8 m from the middle, so the boundary behind the bowler is 18 m farther away than behind the keeper. A
// shot that reaches it on one side must also reach it on the other.
float GetPowerTowards(float degrees)
{
    constexpr float BatsmanZ = 8.8f, Rope = 81.1f;
    const float     along  = BatsmanZ * std::cos(degrees * RadiansPerDegree);
    const float     metres = std::sqrt(Rope * Rope - BatsmanZ * BatsmanZ + along * along) - along;
    return std::sqrt(metres / Rope);
}

// In metres to the leg side of middle stump, up, and towards the bowler. Batting clips are for left-handers, who face the off
// side with the bowler on their right.
Vector3 GetPlace(Vector3 inClip)
{
    return { BatsmanLine - inClip.z, inClip.y, inClip.x };
}

class ShotBaker
{
public:
    explicit ShotBaker(Baking& baking)
        : m_Baking(baking)
        , m_File(ReadRecord<ShotsFile>(baking))
    {}

    void Run();

private:
    using Cells = std::vector<BatsmanAIGridLayout>;

    void ReadShots();
    void AddShot(const ShotGroup& group, const ShotPlan& plan);
    void AddVariant(const VariantPlan& variant);

    DirectionPlan GetDirection(const ShotPlan& shot) const;

    bool  GetIsReachable(Vector2 place) const;
    Cells MakeCells(ShotType family);
    void  WriteShotGrids();
    void  WriteLeaves();
    void  WriteSteps();
    void  WriteDirections();

    std::vector<int> FindShots(const DirectionPlan& direction, ShotType family, ProShotType foot);

    Baking&           m_Baking;
    ShotsFile         m_File;
    std::vector<Shot> m_Shots;
};

void ShotBaker::Run()
{
    ReadShots();
    std::vector<BatsmanShotData> rows;
    for (const Shot& shot : m_Shots)
        rows.push_back(shot.row);
    WriteTable(m_Baking, "Data/GamePlay/BatsmanShotData_ML", rows);

    WriteTable(m_Baking, "Data/GamePlay/AIShot_Push", MakeCells(ShotType::Push));
    WriteTable(m_Baking, "Data/GamePlay/AIShot_Stroke", MakeCells(ShotType::Stroke));
    WriteTable(m_Baking, "Data/GamePlay/AIShot_Loft", MakeCells(ShotType::Loft));
    WriteShotGrids();
    WriteLeaves();
    WriteSteps();
    WriteDirections();
}

void ShotBaker::ReadShots()
{
    for (const ShotGroup& group : m_File.groups)
        for (const ShotPlan& plan : group.shots)
            AddShot(group, plan);
    for (const VariantPlan& variant : m_File.variants)
        AddVariant(variant);

    std::set<std::string> clips;
    for (const Shot& shot : m_Shots)
        if (!clips.insert(shot.plan.clip).second)
            m_Baking.Fail("Two shots have the clip \"" + shot.plan.clip + "\". Give one of them another.");
}

void ShotBaker::AddVariant(const VariantPlan& variant)
{
    const auto found = std::ranges::find(m_Shots, variant.like, [](const Shot& shot) { return shot.plan.clip; });
    if (found == m_Shots.end())
        return m_Baking.Fail(variant.clip + " is like \"" + variant.like + "\", which is no shot. Correct the name.");
    const Shot like = *found;
    ShotPlan   plan = like.plan;
    plan.clip       = variant.clip;
    AddShot(*like.group, plan);
    m_Shots.back().contact = like.contact;  // both suit the same balls
    m_Shots.back().like    = like.row.shotID;
}

void ShotBaker::AddShot(const ShotGroup& group, const ShotPlan& plan)
{
    const ClipContact contact = FindContact(m_Baking, "Clips/Shots/" + plan.clip, { group.seconds, plan.contact }, &GetPlace);
    if (contact.seconds > LatestContactSeconds)
        m_Baking.Fail(fmt::format("{} meets the ball after {:.2f} s, when a fast one is past. It has {:.2f} s: begin its clip "
                                  "later in the backlift.",
                                  plan.clip, contact.seconds, LatestContactSeconds));

    const float toLeg = plan.to < 180 ? 1.0f : -1.0f;
    const float power = group.family == ShotType::Loft ? GetPowerTowards(plan.to) : 1;
    const float drive = group.family == ShotType::Stroke ? GetDirection(plan).drive : 1;

    Shot shot{ &group, plan, {}, Vector2(contact.place), {} };
    if (GetFootOf(std::max(1, BattingGrid.GetCell(shot.contact))) != group.foot)
        m_Baking.Fail(fmt::format("{} meets the ball {:.2f} m high, which isn't played on this foot. Move its contact, or the "
                                  "shot to another group.",
                                  plan.clip, shot.contact.y));

    BatsmanShotData& row        = shot.row;
    row.shotID                  = static_cast<int>(m_Shots.size());
    row.shotName                = GetShotName(plan.clip);
    row.ClipName                = plan.clip;
    row.shotType                = group.family;
    row.footType                = group.foot;
    row.isFlick                 = plan.isFlick;
    row.isDefence               = plan.isDefence;
    row.deltaPos                = contact.place.z;
    row.perfectFrameTime        = contact.seconds;
    row.perfectFrameTime_Noob   = m_File.swingSeconds;
    row.animSpeed_Noob          = contact.seconds / m_File.swingSeconds;
    row.earlyProjectionAngleX   = group.early.degreesUp;
    row.earlyForce              = group.early.speed * power;
    row.earlyPerfectAngleX      = group.earlyPerfect.degreesUp;
    row.earlyPerfectForce       = group.earlyPerfect.speed * power;
    row.perfectProjectionAngleX = group.perfect.degreesUp;
    row.perfectForce            = group.perfect.speed * power * drive;
    row.latePerfectAngleX       = group.latePerfect.degreesUp;
    row.latePerfectForce        = group.latePerfect.speed * power;
    row.lateProjectionAngleX    = group.late.degreesUp;
    row.lateForce               = group.late.speed * power;
    row.projectionAngleMinY     = std::max(0.0f, plan.to - group.aim);
    row.projectionAngleMaxY     = std::min(360.0f, plan.to + group.aim);

    // The farther the ball is outside off, the wider its edge passes the keeper.
    const float wide = 12 * std::max(0.0f, -shot.contact.x);
    const auto  turn = [&](const Edge& edge) {
        const float degrees = edge.direction - wide;
        return group.isCrossBat && toLeg > 0 ? 360 - degrees : degrees;
    };
    row.outsideEdgeProjectionAngleX = group.outsideEdge.degreesUp;
    row.outsideEdgeProjectionAngleY = turn(group.outsideEdge);
    row.outsideEdgeForce            = group.outsideEdge.speed;
    row.insideEdgeProjectionAngleX  = group.insideEdge.degreesUp;
    row.insideEdgeProjectionAngleY  = group.isCrossBat ? turn(group.insideEdge) : group.insideEdge.direction;
    row.insideEdgeForce             = group.insideEdge.speed;
    m_Shots.push_back(std::move(shot));
}

bool ShotBaker::GetIsReachable(Vector2 place) const
{
    const Reachable& reachable = m_File.reachable;
    return place.x >= reachable.off && place.x <= reachable.leg && place.y <= reachable.up;
}

DirectionPlan ShotBaker::GetDirection(const ShotPlan& shot) const
{
    const auto found = std::ranges::find_if(m_File.directions, [&](const DirectionPlan& plan) {
        return plan.stick != JoystickDirection::Centre && shot.to >= static_cast<float>(plan.from) &&
               shot.to < static_cast<float>(plan.to);
    });
    return found == m_File.directions.end() ? DirectionPlan() : *found;
}

// If no shot reaches a ball, the nearest one is used, as real batsmen do.
ShotBaker::Cells ShotBaker::MakeCells(ShotType family)
{
    Random random(static_cast<std::uint64_t>(family));
    Cells  cells;
    for (int cell = 1; cell <= BattingGrid.GetCount(); ++cell)
    {
        BatsmanAIGridLayout& row   = cells.emplace_back();
        const Vector2        place = BattingGrid.GetCenter(cell);
        row.gridIndex              = cell;
        if (!GetIsReachable(place))
            continue;

        const Shot* nearest = nullptr;
        for (const Shot& shot : m_Shots)
        {
            if (shot.like || shot.group->family != family || shot.group->foot != GetFootOf(cell))
                continue;
            const Vector2 miss = glm::abs(place - shot.contact);
            if (miss.x <= shot.group->reach.x && miss.y <= shot.group->reach.y &&
                random.Part() <= GetDirection(shot.plan).liked)
                row.shotsDefensive.push_back(shot.row.shotID);
            if (!nearest || glm::length(miss) < glm::distance(place, nearest->contact))
                nearest = &shot;
        }
        if (row.shotsDefensive.empty() && nearest)
            row.shotsDefensive.push_back(nearest->row.shotID);
        for (const Shot& shot : m_Shots)
            if (shot.like && std::ranges::count(row.shotsDefensive, *shot.like) > 0)
                row.shotsDefensive.push_back(shot.row.shotID);
    }
    return cells;
}

void ShotBaker::WriteShotGrids()
{
    ShotGridInfo info;
    for (const Shot& shot : m_Shots)
    {
        GridInfo& grid  = info.grids.emplace_back();
        grid.CenterGrid = BattingGrid.GetCell(shot.contact);
        for (int cell = 1; cell <= BattingGrid.GetCount(); ++cell)
        {
            const Vector2 miss = glm::abs(BattingGrid.GetCenter(cell) - shot.contact);
            if (miss.x <= shot.group->reach.x && miss.y <= shot.group->reach.y && GetFootOf(cell) == shot.group->foot)
                grid.Grid.push_back(cell);
        }
    }
    m_Baking.Write("Data/GamePlay/ShotGrids.json", WriteJson(info));
}

// Balls that surely miss the stumps and the batsman's body may be left. Under those at his head he ducks.
void ShotBaker::WriteLeaves()
{
    constexpr float        HalfWidth = 0.28f;  // the ball still moves on its way to the stumps
    const std::vector<int> leaves{ 10001, 10002, 10003, 10004 };
    Cells                  cells;
    for (int cell = 1; cell <= BattingGrid.GetCount(); ++cell)
    {
        const Vector2 place  = BattingGrid.GetCenter(cell);
        const bool    misses = std::abs(place.x) > HalfWidth || place.y >= DuckedFrom;
        cells.push_back({ cell, misses ? leaves : std::vector<int>() });
    }
    WriteTable(m_Baking, "Data/GamePlay/AIShot_Leave", cells);
}

// Steps to the off side for balls wide of it, and away to the leg side to get room for balls at the legs.
void ShotBaker::WriteSteps()
{
    constexpr int   OffSide = -1, LegSide = -2;
    constexpr float HighestForRoom = 1;
    Cells           cells;
    for (int cell = 1; cell <= BattingGrid.GetCount(); ++cell)
    {
        const Vector2    place = BattingGrid.GetCenter(cell);
        std::vector<int> steps;
        if (place.x > -1 && place.x < -0.5f)
            steps.push_back(OffSide);
        else if (place.x > 0 && place.x < 0.35f && place.y < HighestForRoom)
            steps.push_back(LegSide);
        cells.push_back({ cell, std::move(steps) });
    }
    WriteTable(m_Baking, "Data/GamePlay/AIShot_Move", cells);
}

std::vector<int> ShotBaker::FindShots(const DirectionPlan& direction, ShotType family, ProShotType foot)
{
    const bool       isCentre = direction.stick == JoystickDirection::Centre;
    const int        from = isCentre ? 180 + direction.from : direction.from, to = isCentre ? 180 + direction.to : direction.to;
    std::vector<int> found;
    for (const Shot& shot : m_Shots)
        if (shot.group->family == family && shot.group->foot == foot && shot.plan.to >= static_cast<float>(from) &&
            shot.plan.to < static_cast<float>(to))
            found.push_back(shot.row.shotID);
    if (found.empty())
        m_Baking.Fail(
            fmt::format("The direction from {} to {} degrees has no shot of one family and foot, so the batsman would "
                        "leave the ball. Add one to its group.",
                        from, to));
    return found;
}

void ShotBaker::WriteDirections()
{
    std::vector<BatsmanShotIndices> directions;
    std::vector<NoobControls>       controls;
    for (const DirectionPlan& plan : m_File.directions)
    {
        BatsmanShotIndices& row = directions.emplace_back();
        row.joystickDirection   = plan.stick;
        row.angleMin            = plan.from;
        row.angleMax            = plan.to;

        NoobControls& control = controls.emplace_back();
        control.Direction     = static_cast<int>(plan.stick);
        const auto add        = [&](ShotType family, std::vector<int>& all, std::vector<int>& shortBall, std::vector<int>& good,
                             std::vector<int>& full) {
            full      = FindShots(plan, family, ProShotType::Frontfoot);
            good      = FindShots(plan, family, ProShotType::BackFrontFoot);
            shortBall = FindShots(plan, family, ProShotType::Backfoot);
            for (const std::vector<int>* shots : { &full, &good, &shortBall })
                all.insert(all.end(), shots->begin(), shots->end());
        };
        add(ShotType::Push, row.pushShots, control.ShortBallPushAnims, control.GoodBallPushAnims,
            control.OverPitchBallPushAnims);
        add(ShotType::Stroke, row.strokeShots, control.ShortBallStrokeAnims, control.GoodBallStrokeAnims,
            control.OverPitchBallStrokeAnims);
        add(ShotType::Loft, row.loftShots, control.ShortBallLoftAnims, control.GoodBallLoftAnims,
            control.OverPitchBallLoftAnims);
    }
    WriteTable(m_Baking, "Data/GamePlay/Shot_Selection_User", directions);
    WriteTable(m_Baking, "Data/GamePlay/NOOB_Controls", controls);
    WriteTable(m_Baking, "Data/GamePlay/JoyStick_Controls", controls);
}

void BakeShots(Baking& baking)
{
    ShotBaker(baking).Run();
}

const Recipe s_Shots({ .files = "Data/GamePlay/Shots.json", .stage = 1, .bake = &BakeShots });
const Recipe s_Edges({ .files = "Data/GamePlay/AiEdgesProbability.json",
                       .bake  = &PackRows<std::vector<EdgesProbabilityPercenatge>> });
}
