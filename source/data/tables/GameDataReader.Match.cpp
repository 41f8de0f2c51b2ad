/*
 * Loads the gameplay tables in two groups: those that stay the same for every match, and those
 * that LoadDataBasedOnMatchType reads again. Each method goes through its whole list even after a
 * failure and returns true only if every table was read. After loading, the second group is also
 * prepared for the lookups: shots are divided by type, and the two difficulty tables are sorted.
 */
#include "data/tables/GameDataReader.h"

#include "data/tables/BattingTables.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/DifficultyTables.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/FieldingTables.h"
#include "data/tables/ShotPickTables.h"

// Tables for batting, bowling, fielding and difficulty that are the same for every match.
bool GameDataReader::LoadPlayTables()
{
    bool isComplete = LoadTable("Data/GamePlay/aIShotPickData", *aIShotPickDataHolder);
    // The load stands to the right of &=, which doesn't short-circuit as && would. So one bad
    // table doesn't keep the later ones from loading.
    isComplete &= LoadTable("Data/GamePlay/AIShot_Push", m_BatsmanAIShot_Push);
    isComplete &= LoadTable("Data/GamePlay/AIShot_Stroke", m_BatsmanAIShot_Stroke);
    isComplete &= LoadTable("Data/GamePlay/AIShot_Loft", m_BatsmanAIShot_Loft);
    isComplete &= LoadTable("Data/GamePlay/AIShot_Leave", m_BatsmanAIShot_Leave);
    isComplete &= LoadTable("Data/GamePlay/AIShot_Move", m_BatsmanAI_Move);
    isComplete &= LoadTable("Data/GamePlay/NOOB_Controls", noobShotdata);
    isComplete &= LoadTable("Data/GamePlay/JoyStick_Controls", joyStickShotData);

    isComplete &= LoadTable("Data/GamePlay/BowlingAIInfo", m_BowlerAIInfo);
    isComplete &= LoadTable("Data/GamePlay/BowlerAnimTransformData", m_BowlerAnimTransformData);

    // Covers seven more tables, whose joint result counts here like that of a single one.
    isComplete &= UpdateFielderData();
    isComplete &= LoadTable("Data/GamePlay/GameDifficulty", m_GameDifficulty);
    isComplete &= LoadTable("Data/GamePlay/AIRunRate", m_AiRunRate);
    return isComplete;
}

bool GameDataReader::UpdateFielderData()
{
    bool isComplete = LoadTable("Data/GamePlay/KeeperAnimationLayout", m_KeeperAnimationLayout);
    isComplete &= LoadTable("Data/GamePlay/FielderAnimationData", m_FielderAnimationData);
    isComplete &= LoadTable("Data/GamePlay/FielderStaticGridAnimLayout", m_FielderStaticGridAnimLayout);
    isComplete &= LoadTable("Data/GamePlay/FielderRunningAnimLayout", m_FielderRunningAnimLayout);
    isComplete &= LoadTable("Data/GamePlay/BowlerFieldingAnimationData", m_BowlerFieldingAnimationData);
    isComplete &= LoadTable("Data/GamePlay/BowlerFieldingAnimLayout", m_BowlerFieldingAnimLayout);
    isComplete &= LoadTable("Data/GamePlay/KeeperFieldingAnimLayout", m_KeeperFieldingAnimLayout);
    return isComplete;
}

bool GameDataReader::LoadDataBasedOnMatchType()
{
    bool isComplete = LoadTable("Data/GamePlay/BatsmanShotData_ML", m_BatsmanShotDatas);
    // These lists point to rows of m_BatsmanShotDatas, which has just been loaded anew, so the old
    // pointers must go before the lists are filled again. For the same reason nothing may add or
    // remove shots later without rebuilding them.
    for (auto* family : { &m_Batsman_PushShotDatas, &m_Batsman_StrokeShotDatas, &m_Batsman_LoftShotDatas })
        family->clear();
    for (const BatsmanShotData& shot : m_BatsmanShotDatas)
    {
        // Shots of other types stay in m_BatsmanShotDatas alone.
        if (shot.shotType == Defines::ShotType::Push)
            m_Batsman_PushShotDatas.push_back(&shot);
        else if (shot.shotType == Defines::ShotType::Stroke)
            m_Batsman_StrokeShotDatas.push_back(&shot);
        else if (shot.shotType == Defines::ShotType::Loft)
            m_Batsman_LoftShotDatas.push_back(&shot);
    }
    isComplete &= LoadTable("Data/GamePlay/Shot_Selection_User", m_BatsmanShotIndices);

    isComplete &= LoadTable("Data/GamePlay/BowlerDeliveryConfiguration_KV", m_BowlerDeliveryConfiguration_KV);
    isComplete &= LoadTable("Data/GamePlay/BowlerDeliveryConfiguration_ML", m_BowlerDeliveryConfiguration);
    isComplete &= LoadTable("Data/GamePlay/BowlingGridBasedOnField_Fast", m_BowlerGridsAndFields_Fast);
    isComplete &= LoadTable("Data/GamePlay/BowlingGridBasedOnField_Spin", m_BowlerGridsAndFields_Spin);

    // LoadPlayTables reads the same table into the same member, so a new path has to be entered in
    // both places.
    isComplete &= LoadTable("Data/GamePlay/AIRunRate", m_AiRunRate);
    isComplete &= LoadTable("Data/GamePlay/Difficulty_New", m_GameDifficultyNew);
    // From the highest run rate down, since GetGameDifficulty takes the first row that isn't above
    // the current rate. The sort is stable, so rows with equal rates keep their order in the
    // table.
    std::ranges::stable_sort(m_GameDifficultyNew, std::greater(), &GameDifficulty_New::RunRate);
    isComplete &= LoadTable("Data/GamePlay/Difficulty_New_Test", m_GameDifficultyNewTest);
    // Upwards, the other way round, since GetGameDifficulty_Test keeps the last row that the
    // confidence reaches. Both sorts mix the difficulty types, which does no harm because the
    // lookups compare the type as well.
    std::ranges::stable_sort(m_GameDifficultyNewTest, {}, &GameDifficulty_New_Test::Confidence);
    isComplete &= LoadTable("Data/GamePlay/TimingMeter_ML", m_TimingMeterML);
    isComplete &= LoadTable("Data/GamePlay/TimingMeterMod_ML", m_TimingMeterMod_ML);
    isComplete &= LoadTable("Data/GamePlay/AiTimings", m_AITimingProbabilities);
    isComplete &= LoadTable("Data/GamePlay/AiTimingsGreen", m_AITimingProbabilities_Green);
    isComplete &= LoadTable("Data/GamePlay/AiEdgesProbability", m_AiEdgesProbability);
    // The last three tables go into objects held by pointer, which must exist before this method
    // is called.
    isComplete &= LoadTable("Data/GamePlay/MLStatsBaseDifficultyData", *m_MLStatsBaseDifficultyData);
    isComplete &= LoadTable("Data/GamePlay/ForceOutData", *m_ForceOutData);
    isComplete &= LoadTable("Data/GamePlay/GamePlayParams", *m_GamePlayParams);
    return isComplete;
}
