#include "match/ball/Ball.h"

#include "data/tables/BowlingTables.h"
#include "data/tables/PlaceTables.h"
#include "engine/Random.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/files/Preferences.h"
#include "engine/physics/Body.h"
#include "engine/physics/Contact.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/BallPlace.h"
#include "match/ball/BallWear.h"
#include "match/ball/Stumps.h"
#include "match/batting/BattingGrid.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

REFLECT_ENUM(CurrentBallState, kNone, InBowlerView, PostBounce, InKeeperView, InFielderView, InFielderHandsVicinity,
             FielderThrow, PostFielderThrow, KeeperEdge, StumpHitAfterCollision)
REFLECT_ENUM(BallLengthCategory, None, Yorker, Fuller, Good, Short)
REFLECT_ENUM(BallLineCategory, None, OffSide, ExtremeOffSide, Straight, LegSide, ExtremeLegSide)
REFLECT_ENUM(BallHeightAtBatsman, None, UptoPad, BetweenKneeAndWaist, BetweenWaistAndChest, AboveChest, BetweenChestAndHead,
             AboveHead)
REFLECT_ENUM(BatCollisionType, NONE, BACK_SURFACE, FRONT_SURFACE, OUTSIDE_EDGE, INSIDE_EDGE, TOP_EDGE, BOTTOM_EDGE, BODY)
REFLECT_ENUM(ShotTiming, EARLY, EARLY_PERFECT, PERFECT, LATE_PERFECT, LATE)
REFLECT_ENUM(ThrowType, kNone, kDirectThrowAtKeeperStump, kDirectThrowAtBowlerStump, kDirectThrowAtKeeperHands,
             kDirectThrowAtBowlerHands, kDirectThrowAtKeeperHands_OneBounce, kDirectThrowAtBowlerHands_OneBounce)

REFLECT(Ball)
{
    METHOD(OnTriggerEnter);
}

namespace
{
constexpr Vector3 WhereBatsmenStand{ BatsmanLine, 0, 8.8f };

// From this row of the batting grid on a ball is a bouncer: at the chest.
constexpr int BouncerRow = 12;

// What the ball has left for this delivery. New balls are bowled in nets and in short matches.
float GetWear(const MatchInfo* match, Defines::BowlingDeliveryType delivery)
{
    const GameManager* game = GameManager::Instance();
    if (!match || !game || game->GetMatchType() != Defines::MatchType::TEST_MATCH)
        return 1;
    const InningsData& innings = match->GetInnings();
    return BallWear{ innings.TeamBallsFaced, innings.ballAtNewBallTaken, game->OversForEveryNewBall(),
                     match->currentInningsIndex, match->sessionCount }
        .GetLeftFor(delivery);
}

// Red ones can't be seen under floodlights, and white ones don't last for a Test.
std::string_view GetLeather(const GameManager& game)
{
    if (game.GetMatchType() != Defines::MatchType::TEST_MATCH)
        return "Materials/Cast/WhiteBall";
    const bool isAtNight = game.matchSettings && game.matchSettings->stadiumMode == static_cast<int>(StadiumMode::Night);
    return isAtNight ? "Materials/Cast/PinkBall" : "Materials/Cast/RedBall";
}

// None in nets.
const PitchStats* GetPitch(const MatchInfo* match)
{
    const GameManager* game = GameManager::Instance();
    if (!match || !game || !game->matchSettings || !GameDataReader::Instance().m_pitchData)
        return nullptr;
    return GameDataReader::Instance().m_pitchData->GetStats(game->matchSettings->pitchType);
}
}

void Ball::OnCreate()
{
    m_RigidBody     = GetComponent<Body>();
    m_TrailRenderer = GetComponent<TrailRenderer>();
    m_Renderer      = GetComponent<MeshRenderer>();
}

void Ball::OnStart()
{
    const GameManager* game = GameManager::Instance();
    if (MeshRenderer* renderer = m_Renderer.Get(); renderer && game)
        renderer->SetSharedMaterial(Resources::Get().Load<Material>(GetLeather(*game)));
}

Vector3 Ball::GetPosition() const
{
    return GetTransform().GetPosition();
}

void Ball::Reset()
{
    m_Contacts = {};
    m_Path.Clear();
    m_TimingWindow      = {};
    m_ShotDirection     = std::nullopt;
    m_CurrentShotIndex  = -1;
    m_BallLineCategory  = BallLineCategory::None;
    m_ThrowType         = ThrowType::kNone;
    mb_IsBouncedBall    = false;
    m_IsBoundaryDecided = false;
    m_Force             = 0;
    m_TotalTime         = 0;
    m_Randomiser        = Random::Play().Float(0, 1);
    m_OwnOutcome        = {};
    Activate(false, false);
}

void Ball::Activate(bool bThrowBall, bool enableTrail)
{
    mb_IsBallReleased  = bThrowBall;
    mf_ElapsedTime     = 0;
    m_CurrentBallState = CurrentBallState::InBowlerView;
    ShowTrailRenderer(bThrowBall && enableTrail);
    if (!bThrowBall)
        return DisableRigidBodyComponent(true);

    if (MeshRenderer* renderer = m_Renderer.Get())
        renderer->SetEnabled(true);
    if (Body* body = m_RigidBody.Get())
        body->Place(m_Delivery.release);
    if (TrailRenderer* trail = m_TrailRenderer.Get())
        trail->Clear();
    m_Spin = m_Delivery.spin;
    Forecast();
    const GamePlayController* play = GamePlayController::Instance();
    if (KeeperController* keeper = play ? play->GetKeeperController() : nullptr)
        keeper->ResolveKeeperAnimation(m_Delivery);
}

void Ball::DisableRigidBodyComponent(bool disableRenderer)
{
    m_Spin = Zero;
    if (MeshRenderer* renderer = m_Renderer.Get(); renderer && disableRenderer)
        renderer->SetEnabled(false);
}

void Ball::ShowTrailRenderer(bool bActive)
{
    if (TrailRenderer* trail = m_TrailRenderer.Get())
        trail->SetIsGrowing(bActive && Preferences::Get().GetInt("BallTrail") == 0);
}

void Ball::SetStriker(GameObject* striker, Defines::BatsmanHand hand, float technique, Defines::BatsmanType type)
{
    m_StrikerTechnique = technique;
    m_StrikerType      = type;
    m_Striker          = striker;
    m_StrikerHand      = hand;
}

Vector3 Ball::GetStrikerPosition() const
{
    if (const GameObject* striker = m_Striker.Get())
        return striker->GetTransform().GetPosition();
    return m_StrikerHand == Defines::BatsmanHand::kLeftHand ? WhereBatsmenStand * Vector3(-1, 1, 1) : WhereBatsmenStand;
}

void Ball::SetBallReleaseParameters(const GameDataReader::BowlerDeliveryConfigurationKV& bdConfig, BowlerType,
                                    Defines::BowlingDeliveryType bowlerSubType, float speedVariation, bool inverseBallParams,
                                    float spinOrSwingIncreaseFactor, Vector3 releasePosition)
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    BowlingEffort effort{ .speedBar = speedVariation, .movement = spinOrSwingIncreaseFactor, .isLeftArm = inverseBallParams };
    if (const BowlerStats* bowler = match ? match->GetCurrentBowler() : nullptr)
        effort.attribute = static_cast<float>(bowler->bowlingSkill + bowler->bowlingMovement) / 2;
    effort.wear  = GetWear(match, bowlerSubType);
    effort.pitch = GetPitch(match);

    m_Delivery = Delivery(bdConfig, effort);
    m_Delivery.Aim(releasePosition, m_PitchPointPosition);
    m_BallLengthCategory = GetBallLength(m_PitchPointPosition.z);
    Forecast();
}

void Ball::Forecast()
{
    const float batsman              = GetStrikerPosition().z;
    mf_BallPredictedPositionInAIGrid = m_Delivery.GetPlaceAt(batsman);
    m_PredictedPositionAtStumps      = m_Delivery.GetPlaceAt(StumpsZ);
    m_BallLineCategory               = GetBallLine(mf_BallPredictedPositionInAIGrid.x, m_StrikerHand);
    m_BallHeightAtBatsman            = GetBallHeight(mf_BallPredictedPositionInAIGrid.y);
    mb_IsBouncedBall = mf_BallPredictedPositionInAIGrid.y >= BattingGrid.cell.y * static_cast<float>(BouncerRow);
    CalculateTotalTimeToReachBatsman(0);
}

float Ball::CalculateTotalTimeToReachBatsman(float deltaPosition)
{
    mf_TotalTimeToReachBatsman = m_Delivery.GetSecondsTo(GetStrikerPosition().z - deltaPosition) - mf_ElapsedTime;
    return mf_TotalTimeToReachBatsman;
}

BallOutcome& Ball::GetOutcome()
{
    GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBallOutcome() : m_OwnOutcome;
}

bool Ball::isInsideOrOutSideEdge() const
{
    return m_Contacts.type == BatCollisionType::INSIDE_EDGE || m_Contacts.type == BatCollisionType::OUTSIDE_EDGE;
}
