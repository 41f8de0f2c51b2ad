#include "match/batting/BatsmanController.h"

#include "data/tables/BattingTables.h"
#include "data/tables/DifficultyTables.h"
#include "engine/Random.h"
#include "engine/animation/Clip.h"
#include "engine/physics/Collider.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/batting/BatReach.h"
#include "match/batting/BatSize.h"
#include "match/batting/Crease.h"
#include "match/batting/UIBattingControl.h"
#include "match/batting/UserShot.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

std::string BatsmanController::GetDifficulty()
{
    constexpr std::string_view Ordinary = "MEDIUM";  // where nobody has chosen one
    const GameManager*         game     = GameManager::Instance();
    return game && game->matchSettings ? game->matchSettings->difficulty : std::string(Ordinary);
}

Vector2 BatsmanController::GetBallInGrid() const
{
    const Ball* ball = GetBall();
    return ball ? ToBattingGrid(ball->GetBallPredictedPosition(), GetStriker().GetPosition(), m_BatsmanOnStrikeHandType)
                : Vector2(0);
}

float BatsmanController::GetBatsmanOnStrikeTechnique() const
{
    const BatsmanStats* striker = GetOnStrikeBatsmanStats();
    return striker ? (striker->battingTiming + striker->battingTechnique) / 2 : 0;
}

// The player's shot

bool BatsmanController::GetCanPlay() const
{
    const Ball* ball = GetBall();
    return ball && ball->GetIsBallReleased() && !mb_IsUserShotPlayed && !ball->GetHasHitBat() && !ball->GetHitPad() &&
           !ball->GetHitBody() && ball->GetPosition().z < GuardZ && mf_BatsmanMoveTimeCounter <= 0;
}

void BatsmanController::PlayUserShot(float screenDegrees)
{
    if (!GetCanPlay())
        return;
    const ShotWish   wish{ m_CurrentShotType, m_CurrentProShotType,
                         ToShotDegrees(screenDegrees, m_BatsmanOnStrikeHandType, GetIsSeenFromBehind()) };
    const ChosenShot chosen =
        ChooseUserShot(GameDataReader::Instance(), *sortedShotGridInfo, wish, GetBallInGrid(), Random::Play());
    onGetShotDirection.Call(chosen.direction);

    const GameDataReader::BatsmanShotData* shot = GameDataReader::Instance().GetBatsmanShotData(chosen.index);
    if (!shot)
        return LeaveBall();
    mb_IsUserShotPlayed    = true;
    m_UserBattingShotIndex = static_cast<AnimationIndex>(chosen.index);
    if (MatchInfo* match = GetMatch())
        CountShot(match->GetInnings(), shot->shotType);

    Ball& ball = *GetBall();
    ball.ResolveBatsmanUserShot(chosen.index, chosen.degrees);
    const TimingWindow& window = ball.GetTimingWindow();
    const float         early  = window.halfSeconds > 0 ? window.triggerSeconds / window.halfSeconds : 0;
    ball.SetShotDirection(GetMistimedDegrees(chosen.degrees, early));
    if (UIBattingControl* controls = m_UIBattingControl.Get())
        controls->ShowTiming(early);

    SetBatsmanPlayingDifficulty(false, false);
    PlayBatsmanAnim(m_UserBattingShotIndex, ball.GetTotalTimeToReachBatsman() - shot->perfectFrameTime, true);
}

void BatsmanController::CountShot(InningsData& innings, ShotType type)
{
    ++(type == ShotType::Loft     ? innings.noOfLoftShots
       : type == ShotType::Stroke ? innings.noOfStrokeShots
                                  : innings.noOfPushShots);
}

void BatsmanController::LeaveBall()
{
    mb_IsUserShotPlayed    = true;
    m_UserBattingShotIndex = AnimationIndex::kLeave_Defensive;
    if (Ball* ball = GetBall())
        ball->SetCurrentShotIndex(static_cast<int>(m_UserBattingShotIndex));
    GetStriker().DisableBat();
    PlayBatsmanAnim(m_UserBattingShotIndex, 0, true);
}

// The bat

void BatsmanController::SetBatsmanPlayingDifficulty(bool isExactSizeOfBat, bool forceoutEnable)
{
    constexpr Vector3 Exact(0.108f, 0.06f, 0.6f);
    if (isExactSizeOfBat)
        return GetStriker().SetBatSize(Exact);
    if (!GetIsUserBatting())
        return GetStriker().SetBatSize(ComputerBatSize);

    const GameDataReader& tables     = GameDataReader::Instance();
    const MatchInfo*      match      = GetMatch();
    const BatsmanStats*   striker    = GetOnStrikeBatsmanStats();
    const std::string     difficulty = GetDifficulty();
    BatSkill              skill{ .technique = striker ? striker->battingTechnique : 0,
                                 .gear = tables.GetKitBagItemAttribute(StoreBundleType::Bats, KitBagItemAttributeType::BatCollision),
                                 .isExpert = match && difficulty == "EXPERT" };
    if (forceoutEnable)
        skill.allowance = tables.m_ForceOutData->CollisionScaleReduction;
    else if (match && match->laws.isTest)
        skill.allowance =
            tables.GetGameDifficulty_Test(difficulty, getBatsmanConfidence(GetOnStrikeIndex(), false)).CollisionScaleReduction;
    else if (match)
        skill.allowance = tables.GetGameDifficulty(difficulty, match->getRunRateCurrentInnings()).CollisionScaleReduction;
    GetStriker().SetBatSize(GetUserBatSize(skill));
}

// The stroke was made for another ball. He moves, reaches, and perhaps doesn't quite get there.
void BatsmanController::MeetBall(const GameDataReader::BatsmanShotData& shot, const Clip& clip, float speed)
{
    Ball*       ball  = GetBall();
    GameObject* model = GetStriker().GetObject();
    m_StrokeSeconds   = clip.seconds;
    m_Reach.End();
    if (!ball || !model || !ball->GetIsBallReleased())
        return;

    const bool     isMirrored = m_BatsmanOnStrikeHandType != BatsmanHand::kLeftHand;
    const Vector3  meets = model->GetTransform().ToWorld(StrokeReach::FindContact(clip, shot.perfectFrameTime, isMirrored));
    const Vector2  miss  = Vector2(ball->GetDelivery().GetPlaceAt(meets.z) - meets);
    const BatReach reach = FindReach(miss);
    MoveAcross(reach.step, shot.perfectFrameTime / speed);

    const float beside = DrawBeside(GetEdgePercent(shot, miss), Random::Play());
    if (beside != 0)
        GetStriker().SetBatSize(EdgedBatSize);
    // Who is right in everything isn't hit on the pads by a ball that he is about to hit.
    else if (GetIsTimingPerfect() && reach.left == Vector2(0))
        GetStriker().EnableBody(false);

    const BoxCollider* box = GetStriker().GetBatCollider();
    m_Reach.Begin(*model, GetStriker().GetBat(), box ? &box->GetGameObject() : nullptr, shot.perfectFrameTime,
                  Vector3(reach.arms, 0), isMirrored ? beside : -beside);
}

float BatsmanController::GetEdgePercent(const GameDataReader::BatsmanShotData& shot, Vector2 miss) const
{
    const GameDataReader& tables    = GameDataReader::Instance();
    const float           technique = GetBatsmanOnStrikeTechnique();
    const float           usual     = tables.GetEdgeProbability(static_cast<int>(technique), shot.shotType);
    if (!GetIsUserBatting())
        return isCompulsoryEdge() ? 100 : usual;
    return GetUserEdgePercent(usual, miss, GetIsTimingPerfect());
}

bool BatsmanController::GetIsTimingPerfect() const
{
    const GameDataReader& tables  = GameDataReader::Instance();
    const Ball*           ball    = GetBall();
    const BatsmanStats*   striker = GetOnStrikeBatsmanStats();
    const auto*           zones   = tables.GetTimingMeterData_ML(GetBatsmanOnStrikeTechnique());
    return ball && striker && zones &&
           FindTiming(ball->GetTimingWindow(), *zones,
                      tables.GetTimingMeterModData_ML(m_CurrentShotType, striker->batsmanType)) == ShotTiming::PERFECT;
}
