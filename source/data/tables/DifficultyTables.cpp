#include "data/tables/DifficultyTables.h"

#include "engine/Random.h"
#include "engine/reflection/Reflect.h"

REFLECT(DifficultyRow)
{
    FIELD(Type);
    FIELD(BatTimingManipulation);
    FIELD(CollisionScaleReduction);
    Field("PerfectTImingManipulation", &Self::PerfectTimingManipulation);
    FIELD(RangeReduction);
    FIELD(AIRunRateReduction);
    FIELD(ForceIncrement);
    FIELD(Trouble);
    FIELD(LeastTrouble);
    FIELD(StrokePower);
}

REFLECT(GameDifficulty_New)
{
    Base<DifficultyRow>();
    FIELD(RunRate);
}

REFLECT(GameDifficulty_New_Test)
{
    Base<DifficultyRow>();
    FIELD(Confidence);
}

REFLECT(AIRunRate)
{
    FIELD(Type);
    Field("2_min", &Self::Over_2_Min);
    Field("2_max", &Self::Over_2_Max);
    Field("5_min", &Self::Over_5_Min);
    Field("5_max", &Self::Over_5_Max);
    Field("10_min", &Self::Over_10_Min);
    Field("10_max", &Self::Over_10_Max);
    Field("20_min", &Self::Over_20_Min);
    Field("20_max", &Self::Over_20_Max);
    Field("50_min", &Self::Over_50_Min);
    Field("50_max", &Self::Over_50_Max);
}

REFLECT(TimingMeter_ML)
{
    Field("RatingMin", &Self::ratingMin);
    Field("RatingMax", &Self::ratingMax);
    FIELD(Early);
    Field("Early Perfect", &Self::EarlyPerfect);
    FIELD(Perfect);
    Field("Late Perfect", &Self::LatePerfect);
    FIELD(Late);
}

REFLECT(TimingMeterMod_ML)
{
    Field("Cat", &Self::BatsmanCategory);
    Field("Type", &Self::ShotType);
    FIELD(Early);
    Field("Early Perfect", &Self::EarlyPerfect);
    FIELD(Perfect);
    Field("Late Perfect", &Self::LatePerfect);
    FIELD(Late);
    FIELD(Edges);
    FIELD(Collision);
}

REFLECT(MLStatsBaseDifficultyData)
{
    FIELD(RatingMin);
    FIELD(RatingMax);
    FIELD(BatTimingManipulation);
    FIELD(RangeReduction);
}

REFLECT(MLStatsBaseDifficultyDataHolder)
{
    FIELD(mLStatsBaseDifficultyDataList);
}

REFLECT(ForceOutData)
{
    FIELD(minRun);
    FIELD(maxRun);
    FIELD(outProbability);
}

REFLECT(ForceOutDataHolder)
{
    FIELD(forceOutDataList);
    FIELD(BatTimingManipulation);
    FIELD(RangeReduction);
    FIELD(CollisionScaleReduction);
}

REFLECT(TroubleWeights::Weight)
{
    FIELD(usual);
    FIELD(adds);
}

REFLECT(TroubleWeights)
{
    FIELD(movement);
    FIELD(conditions);
    FIELD(speed);
    FIELD(skill);
    FIELD(least);
    FIELD(most);
    FIELD(edges);
    FIELD(badTimings);
    FIELD(perfectTimings);
    FIELD(runs);
    FIELD(wickets);
    FIELD(respected);
}

REFLECT(GamePlayParams)
{
    FIELD(HowMuchOfLeftIsEdge);
    FIELD(HowMuchOfRightIsEdge);
    FIELD(trouble);
}

bool ForceOutDataHolder::ActivateForceOut(int score, Random& random) const
{
    const auto band = std::ranges::find_if(forceOutDataList,
                                           [&](const ForceOutData& row) { return row.minRun <= score && score <= row.maxRun; });
    return band != forceOutDataList.end() && random.Int(0, 100) <= band->outProbability;
}
