#include "match/ball/Ball.h"

#include "data/tables/BattingTables.h"
#include "data/tables/DifficultyTables.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

namespace
{
constexpr std::string_view OrdinaryDifficulty = "MEDIUM";  // in nets, and where there is no match

float GetBat(KitBagItemAttributeType attribute)
{
    return GameDataReader::Instance().GetKitBagItemAttribute(StoreBundleType::Bats, attribute);
}

const GameDataReader::GameDifficulty& GetDifficulty(const MatchInfo* match)
{
    const GameDataReader& tables = GameDataReader::Instance();
    const GameManager*    game   = GameManager::Instance();
    if (!match || !game || !game->matchSettings)
        return tables.GetGameDifficulty(OrdinaryDifficulty);
    return tables.GetGameDifficulty(game->matchSettings->difficulty, match->getRunRateCurrentInnings());
}
}

void Ball::ResolveBatsmanUserShot(int shotIndex, float angleY)
{
    const GameDataReader&                  tables  = GameDataReader::Instance();
    const GamePlayController*              play    = GamePlayController::Instance();
    const MatchInfo*                       match   = play ? play->GetMatchInfo() : nullptr;
    const BatsmanStats*                    striker = match ? match->GetStriker() : nullptr;
    const GameDataReader::BatsmanShotData* shot    = tables.GetBatsmanShotData(shotIndex);
    m_CurrentShotIndex                             = shotIndex;
    m_ShotDirection                                = angleY;
    if (!shot)
        return;

    const GameDataReader::GameDifficulty& difficulty = GetDifficulty(match);
    const bool isForceOut = striker && difficulty.Type == "EASY" && tables.m_ForceOutData->ActivateForceOut(striker->runScored);
    const float missed    = isForceOut ? tables.m_ForceOutData->BatTimingManipulation : difficulty.BatTimingManipulation;
    const float offset    = CalculateTotalTimeToReachBatsman(shot->deltaPos) - shot->perfectFrameTime;
    CalculateTimingMeterParameters(
        GetTriggerSeconds(offset, missed * GetBat(KitBagItemAttributeType::BatTiming), m_StrikerTechnique, m_Randomiser),
        isForceOut);
}

void Ball::CalculateTimingMeterParameters(float shotPlayedAtTime, bool isForceOut)
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    m_TimingWindow.triggerSeconds   = shotPlayedAtTime;
    if (isForceOut)
        m_TimingWindow.halfSeconds = GameDataReader::Instance().m_ForceOutData->RangeReduction;
    else
        m_TimingWindow.halfSeconds = mf_TotalTimeToReachBatsman * GetDifficulty(match).RangeReduction *
                                     (match && match->GetIsUserBatting() ? GetBat(KitBagItemAttributeType::BatTiming) : 1);
}
