#include "baker/TableFile.h"
#include "core/defines/Constants.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/Stumps.h"
#include "match/fielding/FieldLaws.h"
#include "match/fielding/FieldTable.h"

#include <fmt/format.h>

#include <cmath>
#include <sstream>

namespace
{
struct PlacePlan
{
    FielderType type = FielderType::None;
    std::string name;
    float       towards = 0;           // direction, in degrees from the keeper
    float       away    = 0;           // distance from the striker's stumps in metres; 0: near the boundary
    Vector2     spin    = Vector2(0);  // the same two values for spinners; 0: as for pace
    Vector2     shown   = Vector2(0);  // x and z on the field screen; 0: on one of its two rings
};

struct MoodPlans
{
    std::vector<std::string> attacking, normal, defend;  // fields, each with nine names
};

struct FieldsFile
{
    std::vector<PlacePlan> places;
    MoodPlans              oneDay, test;
};
}

REFLECT(PlacePlan)
{
    FIELD(type);
    FIELD(name);
    FIELD(towards);
    FIELD(away);
    FIELD(spin);
    FIELD(shown);
}

REFLECT(MoodPlans)
{
    FIELD(attacking);
    FIELD(normal);
    FIELD(defend);
}

REFLECT(FieldsFile)
{
    FIELD(places);
    FIELD(oneDay);
    FIELD(test);
}

namespace
{
constexpr float RidersRadius = Defines::kMaxBoundaryRadius - 4.5f;  // where boundary riders stand

// The two rings of the field screen. It shows the inner circle larger, at 50 m, so that close fielders can be distinguished
constexpr float ShownRidersRadius = 72, ShownRingRadius = 44;

struct Mood
{
    std::string_view         name;
    PresetFieldingMode       mode;
    std::vector<std::string> MoodPlans::* plans;
    std::vector<int> FieldingArrangementData::* types;
    PowerPlay                                   hardest;  // the strictest power play in which the field is allowed
};
constexpr Mood Moods[]{
    { "attacking", PresetFieldingMode::kFieldingAttacking, &MoodPlans::attacking, &FieldingArrangementData::Attacking,
      PowerPlay::First },
    { "normal", PresetFieldingMode::kFieldingNormal, &MoodPlans::normal, &FieldingArrangementData::Normal, PowerPlay::Middle },
    { "defend", PresetFieldingMode::kFieldingDefend, &MoodPlans::defend, &FieldingArrangementData::Defend, PowerPlay::Last }
};

Vector3 GetWay(float towards)
{
    return { std::sin(towards * RadiansPerDegree), 0, std::cos(towards * RadiansPerDegree) };
}

// The point where the line from the striker's stumps reaches a circle around the middle of the pitch.
Vector3 GetPlaceOnCircle(float towards, float radius)
{
    const Vector3 stumps(0, 0, StumpsZ), way = GetWay(towards);
    const float   along = glm::dot(stumps, way);
    return stumps + way * (std::sqrt(along * along - StumpsZ * StumpsZ + radius * radius) - along);
}

Vector3 GetPlace(float towards, float away)
{
    return away > 0 ? Vector3(0, 0, StumpsZ) + GetWay(towards) * away : GetPlaceOnCircle(towards, RidersRadius);
}

Vector3 GetViewPoint(const PlacePlan& plan)
{
    if (plan.shown != Vector2(0))
        return { plan.shown.x, 0, plan.shown.y };
    return GetPlaceOnCircle(plan.towards, plan.away > 0 ? ShownRingRadius : ShownRidersRadius);
}

std::vector<FieldingArrangementData> MakePlaces(Baking& baking, const std::vector<PlacePlan>& plans)
{
    std::vector<FieldingArrangementData> rows;
    for (const PlacePlan& plan : plans)
    {
        const Vector3 place = GetPlace(plan.towards, plan.away);
        const bool    moves = plan.spin != Vector2(0);
        if (static_cast<std::size_t>(plan.type) != rows.size())
            baking.Fail(fmt::format("\"{}\" isn't in its turn. The places stand in the order of FielderType.", plan.name));
        rows.push_back({ plan.name, plan.type, place, moves ? GetPlace(plan.spin.x, plan.spin.y) : place, GetViewPoint(plan) });
    }
    if (rows.size() != static_cast<std::size_t>(FielderType::TotalPos))
        baking.Fail(fmt::format("There are {} places, and {} types of them.", rows.size(), ToText(FielderType::TotalPos)));
    return rows;
}

// Whether somebody stops the edges and late cuts of a right-hander.
bool GetIsGuardedBehindPoint(const std::vector<Vector3>& places)
{
    constexpr float BackwardPoint = 286;
    const float     line          = std::tan((BackwardPoint + 1) * RadiansPerDegree);
    return std::ranges::any_of(places, [=](Vector3 place) {
        const Vector3 way = place - Vector3(0, 0, StumpsZ);
        return way.x < 0 && way.z > 0 && way.x / way.z > line;
    });
}

// Adds a field: nine different places that the laws allow, for pace and for spin.
void AddField(Baking& baking, std::vector<FieldingArrangementData>& rows, const std::string& names, const Mood& mood, int type,
              bool isTest)
{
    const std::string    field = fmt::format("The {} field {}{}", mood.name, type, isTest ? " of Tests" : "");
    std::vector<Vector3> pace, spin;
    std::istringstream   text(names);
    for (std::string name; std::getline(text >> std::ws, name, ',');)
    {
        const auto row = std::ranges::find(rows, name, &FieldingArrangementData::id);
        if (row == rows.end())
            return baking.Fail(fmt::format("{} wants somebody at \"{}\". There is no such place.", field, name));
        if (!((*row).*mood.types).empty() && ((*row).*mood.types).back() == type)
            return baking.Fail(fmt::format("{} has two men at {}.", field, name));
        ((*row).*mood.types).push_back(type);
        pace.push_back(row->_position);
        spin.push_back(row->_spinnerPosition);
    }
    if (pace.size() != std::tuple_size_v<FieldOfNine>)
        return baking.Fail(fmt::format("{} has {} fielders. Besides bowler and keeper there are nine.", field, pace.size()));

    if (mood.mode == PresetFieldingMode::kFieldingDefend && !GetIsGuardedBehindPoint(pace))
        return baking.Fail(field +
                           " leaves edges and late cuts to nobody. Put somebody between backward point and the keeper.");

    const int most = GetMostOutsideCircle(isTest ? PowerPlay::None : mood.hardest);
    for (const auto& places : { pace, spin })
        switch (FindFieldFault(places, most))
        {
        case FieldFault::None: break;
        case FieldFault::OutsideCircle:
            return baking.Fail(fmt::format("{} has more than {} men outside the circle.", field, most));
        case FieldFault::OneSided: return baking.Fail(field + " leaves one side of the pitch empty.");
        case FieldFault::BehindSquare:
            return baking.Fail(field + " has more than two men behind square on the leg side, which is a no-ball.");
        }
}

void BakeFields(Baking& baking)
{
    const auto file = ReadRecord<FieldsFile>(baking);
    const auto rows = MakePlaces(baking, file.places);
    for (const bool isTest : { false, true })
    {
        auto table = rows;
        for (const Mood& mood : Moods)
        {
            int type = 0;
            for (const std::string& names : (isTest ? file.test : file.oneDay).*mood.plans)
                AddField(baking, table, names, mood, type++, isTest);
            if (type != GetFieldCount(mood.mode))
                baking.Fail(fmt::format("There are {} {} fields{}. core/defines/PresetFieldingMode.h counts {}.", type,
                                        mood.name, isTest ? " for Tests" : "", GetFieldCount(mood.mode)));
        }
        WriteTable(baking, isTest ? "Data/GamePlay/TestFielingArrangeMent_AI" : "Data/GamePlay/FieldingArrangement_AI", table);
    }
}

const Recipe s_Fields({ .files = "Data/GamePlay/Fields.json", .bake = &BakeFields });
}
