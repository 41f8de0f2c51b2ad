#include "tools/deliveries/BallPreview.h"

#include "data/tables/BattingTables.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Words.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "match/ball/Ball.h"
#include "match/ball/BatContact.h"
#include "match/ball/DeliveryKind.h"
#include "match/ball/Stumps.h"

#include <fmt/format.h>

#include <sstream>

REFLECT(BallPreview)
{
    FIELD(m_Ball);
    FIELD(m_Bowler);
    FIELD(m_Batsman);
    FIELD(m_Delivery);
    FIELD(m_Shot);
    FIELD(m_NumbersText);
    FIELD(m_ResultText);
    FIELD(m_Way);
    METHOD(OnBowl);
    METHOD(Release);
    METHOD(PlayShot);
}

namespace
{
// From the bowler's clip; only his last steps are shown.
constexpr float ReleaseSeconds = 3.2f, RunUpSeconds = 0.9f;

constexpr float SecondsUntilTold = 4;  // before the result of a hit is shown

constexpr float SpeedBar = 0.7f, Movement = 0.8f;
constexpr float Technique = 75, WindowSeconds = 0.2f;  // for an average batsman

const BowlerAnimTransformData& GetAction()
{
    return GameDataReader::Instance().GetBowlerAnimTransformData(Defines::BowlingAnimType::None);
}

struct Request
{
    std::string        name;  // in small letters, without spaces
    std::vector<float> numbers;
};

Request ReadRequest(const std::string& words)
{
    Request            request;
    std::istringstream stream(words);
    for (std::string word; stream >> word;)
    {
        if (const std::optional<float> number = ReadNumber<float>(word))
            request.numbers.push_back(*number);
        else
            request.name += ToSmallLetters(word);
    }
    return request;
}

std::string Simplify(const std::string& name)
{
    return ReadRequest(name).name;
}

bool GetHas(const std::string& name, const std::string& part)
{
    return Simplify(name).find(part) != std::string::npos;
}
}

void BallPreview::OnStart()
{
    // The tables log what is missing.
    (void)GameDataReader::Instance().LoadData();
    (void)GameDataReader::Instance().LoadDataBasedOnMatchType();
    if (Animator* bowler = m_Bowler.Get())
        bowler->GetTransform().SetPosition(GetAction().InitialPositionRO);
    if (Animator* batsman = m_Batsman.Get())
        batsman->SetTrigger("TriggerStance");
}

void BallPreview::OnBowl()
{
    Ball*     ball   = m_Ball.Get();
    Animator* bowler = m_Bowler.Get();
    if (!ball || !bowler)
        return;
    ReadBall(m_Delivery ? m_Delivery.Get()->GetText() : "");
    ReadShot(m_Shot ? m_Shot.Get()->GetText() : "");
    if (!m_Row)
    {
        if (Text* result = m_ResultText.Get())
            result->SetText("Nobody bowls that");
        return;
    }
    ball->Reset();
    if (LineRenderer* way = m_Way.Get())
        way->SetPlaces({});
    for (Stumps* stumps : GameObject::FindAll<Stumps>())
        stumps->Reset();
    CancelAllCalls();
    const std::shared_ptr<Clip> clip = Resources::Get().Load<Clip>("Clips/Bowling/Fast");
    bowler->Play("Bowl", clip ? (ReleaseSeconds - RunUpSeconds) / clip->seconds : 0, 0.2f);
    CallLater("Release", RunUpSeconds);
}

void BallPreview::ReadBall(const std::string& words)
{
    const Request request = ReadRequest(words);
    m_Length              = request.numbers.empty() ? 5 : request.numbers[0];
    m_Line                = request.numbers.size() < 2 ? -0.2f : request.numbers[1];

    // Searched after deliveries, because names of bowlers contain them: "leg spin" is first of all the ball.
    const auto& rows  = GameDataReader::Instance().m_BowlerDeliveryConfiguration_KV;
    const auto  fits  = [&](const auto& row) { return GetHas(ToText(row.deliveryType), request.name); };
    const auto  named = [&](const auto& row) {
        return GetHas(ToText(row.deliveryType) + ToText(row.bowlerType).substr(1), request.name);
    };
    auto found = std::ranges::find_if(rows, fits);
    if (found == rows.end())
        found = std::ranges::find_if(rows, named);
    m_Row = found == rows.end() ? nullptr : &*found;
}

void BallPreview::ReadShot(const std::string& words)
{
    const Request request = ReadRequest(words);
    m_IsEarly             = request.numbers.empty() ? 0 : request.numbers[0] / 100;
    m_Played              = nullptr;
    if (!request.name.empty())
        for (const BatsmanShotData& shot : GameDataReader::Instance().m_BatsmanShotDatas)
            if (Simplify(shot.ClipName) == request.name)
                m_Played = &shot;
}

void BallPreview::Release()
{
    Ball* ball = m_Ball.Get();
    if (!ball)
        return;
    ball->SetStriker(&m_Batsman.Get()->GetGameObject(), Defines::BatsmanHand::kRightHand);
    ball->SetPitchPointPosition({ m_Line, 0, m_Length });
    const auto style = GetDeliveryKind(m_Row->deliveryType).style;
    ball->SetBallReleaseParameters(*m_Row, style, m_Row->deliveryType, SpeedBar, false, Movement, GetAction().ReleasePointRO);
    ball->Activate(true, true);
    if (!m_Played)
        return;

    const float        seconds = ball->CalculateTotalTimeToReachBatsman(m_Played->deltaPos);
    const TimingWindow window{ .halfSeconds = WindowSeconds, .triggerSeconds = m_IsEarly };
    const auto*        zones = GameDataReader::Instance().GetTimingMeterData_ML(Technique);
    ball->SetShot({ .shotIndex = m_Played->shotID,
                    .degrees   = (m_Played->projectionAngleMinY + m_Played->projectionAngleMaxY) / 2,
                    .timing    = zones ? FindTiming(window, *zones, nullptr) : ShotTiming::PERFECT });
    CallLater("PlayShot", std::max(0.0f, seconds - m_Played->perfectFrameTime - m_IsEarly));
}

void BallPreview::PlayShot()
{
    Animator* batsman = m_Batsman.Get();
    batsman->SetClip("PlayShot", Resources::Get().Load<Clip>("Clips/Shots/" + m_Played->ClipName));
    batsman->Play("PlayShot", 0, 0.05f);
}

void BallPreview::OnStep()
{
    const Ball*   ball = m_Ball.Get();
    LineRenderer* way  = m_Way.Get();
    if (!ball || !way || !ball->GetIsBallReleased())
        return;
    const std::vector<Vector3>& places = way->GetPlaces();
    if (places.empty() || !GetIsSamePlace(places.back(), ball->GetPosition()))
        way->SetPlace(places.size(), ball->GetPosition());
}

void BallPreview::OnFrame()
{
    Ball* ball = m_Ball.Get();
    if (!ball || !ball->GetIsBallReleased())
        return;
    const int speed = static_cast<int>(std::lround(ball->GetDelivery().displayedKmh));
    if (Text* text = m_NumbersText.Get())
        text->SetText(fmt::format("{} km/h, {:.2f} m high at the bat", speed, ball->GetBallPredictedPosition().y));
    if (Text* text = m_ResultText.Get())
        text->SetText(GetResult(*ball));
}

std::string BallPreview::GetResult(Ball& ball)
{
    if (ball.GetHitStumps())
        return "Bowled";
    if (ball.GetHitPad())
        return ball.GetOutcome().appeal.isGivenOut ? "Leg before" : "Off the pads";
    if (ball.GetHitBody())
        return "Off the body";
    if (!ball.GetHasHitBat())
        return ball.GetIsGoneThroughStumps() ? "Past the stumps" : "Bowled to him";
    if (const int runs = ball.GetPath().GetBoundaryRuns(); runs > 0 && ball.getBallTraveledTime() > SecondsUntilTold)
        return runs == 4 ? "Four" : "Six";
    return ball.isInsideOrOutSideEdge()     ? "Edged"
           : ball.GetCurrentShotIndex() < 0 ? "Off the bat"
                                            : ToText(ball.GetShotTiming());
}
