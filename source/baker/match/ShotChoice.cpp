#include "baker/TableFile.h"
#include "data/tables/ShotPickTables.h"
#include "engine/reflection/Reflect.h"

namespace
{
using Weights = std::array<float, 3>;  // push, stroke, loft

struct CasePlan
{
    Defines::AIShotPickCase situation = {};
    Weights                 shots{};
    float                   leaves = 0;
};

struct ClosedPlan
{
    std::vector<Defines::JoystickDirection> directions;
    std::vector<FielderType>                by;
};

struct ChoiceFile
{
    std::map<std::string, Weights> batsmen;
    std::vector<CasePlan>          limited, oneDay, tests, testsOf60, testsOf30;
    int                            stepsToOff = 0, stepsToLeg = 0;
    std::vector<ClosedPlan>        closed;
};
}

REFLECT(CasePlan)
{
    Field("case", &Self::situation);
    FIELD(shots);
    FIELD(leaves);
}

REFLECT(ClosedPlan)
{
    FIELD(directions);
    FIELD(by);
}

REFLECT(ChoiceFile)
{
    FIELD(batsmen);
    Field("NORMAL", &Self::limited);
    Field("NORMAL_50", &Self::oneDay);
    Field("TEST_MATCH", &Self::tests);
    Field("TEST_MATCH_60", &Self::testsOf60);
    Field("TEST_MATCH_30", &Self::testsOf30);
    FIELD(stepsToOff);
    FIELD(stepsToLeg);
    FIELD(closed);
}

namespace
{
StructBatsmanTypeShotData MakeTaste(Defines::BatsmanType batsman, const Weights& shots, const Weights& taste)
{
    StructBatsmanTypeShotData row{ batsman, {} };
    for (std::size_t family = 0; family < shots.size(); ++family)
        row.shotTypeProbabilityDataList.push_back({ static_cast<Defines::ShotType>(family), shots[family] * taste[family] });
    return row;
}

AIShotPickData MakeMatch(Baking& baking, const ChoiceFile& file, const std::vector<CasePlan>& plans, Defines::MatchType type,
                         int overs)
{
    AIShotPickData data{ type, {}, overs };
    for (const EnumValue& value : Type::Of<Defines::AIShotPickCase>().GetEnumValues())
    {
        const auto plan = std::ranges::find(plans, static_cast<Defines::AIShotPickCase>(value.value), &CasePlan::situation);
        if (plan == plans.end())
        {
            baking.Fail("The case " + value.name + " is missing in one kind of match: the batsman wouldn't play. Add it.");
            continue;
        }
        StructAICaseData& row    = data.aICaseDataList.emplace_back();
        row.aIShotPickCase       = plan->situation;
        row.leaveShotProbability = plan->leaves;
        for (const EnumValue& batsman : Type::Of<Defines::BatsmanType>().GetEnumValues())
        {
            const auto taste = file.batsmen.find(batsman.name);
            if (taste == file.batsmen.end())
                baking.Fail("Batsmen of type " + batsman.name + " have no taste. Add one.");
            else
                row.batsmanTypeShotDataList.push_back(
                    MakeTaste(static_cast<Defines::BatsmanType>(batsman.value), plan->shots, taste->second));
        }
    }
    return data;
}

void BakeChoice(Baking& baking)
{
    const auto           file = ReadRecord<ChoiceFile>(baking);
    AIShotPickDataHolder table;
    using enum Defines::MatchType;
    table.aIShotPickDataList = {
        MakeMatch(baking, file, file.limited, NORMAL, 20),       MakeMatch(baking, file, file.oneDay, NORMAL, 50),
        MakeMatch(baking, file, file.testsOf30, TEST_MATCH, 30), MakeMatch(baking, file, file.testsOf60, TEST_MATCH, 60),
        MakeMatch(baking, file, file.tests, TEST_MATCH, 90),
    };
    table.moveOffSideProbability = file.stepsToOff;
    table.moveLegSideProbability = file.stepsToLeg;
    for (const ClosedPlan& closed : file.closed)
        table.angleDataBaseOnFieldsList.push_back({ closed.directions, closed.by });
    WriteTable(baking, "Data/GamePlay/aIShotPickData", std::string_view(WriteJson(table)));
}

const Recipe s_ShotChoice({ .files = "Data/GamePlay/ShotChoice.json", .bake = &BakeChoice });
}
