/*
 * Plays one ball at a time from typed text and names what happens to it. OnHit lets time run, sets
 * the field, resets the play, puts the bowler back and schedules Hit, which either strikes the
 * ball or passes to Bowl. Meanwhile OnFrame asks GetMoment for the present moment, stops the clock
 * at a new one if asked to, writes it out and moves the close camera. GetTaker supplies the
 * fielder to both GetMoment and FilmFielder, so the text and the picture follow the same one.
 */
#include "tools/fielding/FieldingTrial.h"

#include "data/tables/BowlingTables.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/ball/Ball.h"
#include "match/ball/BatContact.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingBowler.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/fielding/ReturnChoice.h"
#include "match/gameplay/GamePlayController.h"
#include "tools/fielding/FieldPresetData.h"

#include <fmt/format.h>

#include <sstream>

REFLECT(FieldingTrial)
{
    FIELD(m_Ball);
    FIELD(m_Fielders);
    FIELD(m_Field);
    FIELD(m_Bowler);
    FIELD(m_Close);
    FIELD(m_HitInput);
    FIELD(m_FieldInput);
    FIELD(m_ResultText);
    FIELD(m_FieldText);
    METHOD(OnHit);
    METHOD(OnRun);
    METHOD(OnStopsChanged);
    METHOD(OnGoOn);
    METHOD(Hit);
}

namespace
{
constexpr float   SecondsToGetReady = 1;
constexpr Vector3 Bat{ 0.1f, 0.6f, 8.2f };

// A text that begins with this goes to Bowl, which reads the rest as the place where the ball
// pitches.
constexpr std::string_view Left = "leave";

struct NamedHit
{
    std::string_view name;
    Stroke           stroke;
};

// ReadStroke takes its default from the first entry, so a new order here changes what an empty
// input plays.
constexpr NamedHit Hits[]{
    //                          speed  up  towards
    NamedHit{ "cover drive", { 25, 2, 236 } },  NamedHit{ "deep mid-wicket", { 25, 48, 118 } },
    NamedHit{ "edge", { 27, 3, 343 } },         NamedHit{ "skyer", { 22, 74, 200 } },
    NamedHit{ "tip and run", { 6, -10, 222 } }, NamedHit{ "cut", { 29, 3, 278 } },
    NamedHit{ "pull", { 30, 6, 96 } },          NamedHit{ "glance", { 20, 4, 32 } },
    NamedHit{ "straight", { 18, 14, 182 } },    NamedHit{ "six", { 36, 38, 165 } },
};

Stroke ReadStroke(const std::string& words)
{
    // Names must match the whole text exactly, capitals and spaces included.
    for (const NamedHit& hit : Hits)
        if (words == hit.name)
            return hit.stroke;
    // Numbers left out keep the values of the first hit: "30 10" gives speed 30 and 10 degrees up,
    // still towards 236, and an empty text gives 25, 2 and 236.
    Stroke stroke = Hits[0].stroke;
    std::istringstream(words) >> stroke.speed >> stroke.degreesUp >> stroke.direction;
    return stroke;
}
}

void FieldingTrial::OnStart()
{
    // The tables log what is missing.
    (void)GameDataReader::Instance().LoadData();
    (void)GameDataReader::Instance().LoadDataBasedOnMatchType();
    // Kept so that OnHit can return the bowler to where he stood at the start.
    m_BowlerPlace = m_Bowler.Get()->GetTransform().GetPosition();
}

void FieldingTrial::SetField(const std::string& words)
{
    // The first letter of the first word picks the mode, with attacking for anything but a small d
    // or n. Types are typed from 1 but passed on from 0, so "defend 3" asks for index 2 of the
    // defending fields. An empty text leaves the type at 1 and gives index 0 of the attacking
    // ones.
    std::istringstream stream(words);
    std::string        mood;
    int                type = 1;
    stream >> mood >> type;
    const auto mode = mood.starts_with('d')   ? PresetFieldingMode::kFieldingDefend
                      : mood.starts_with('n') ? PresetFieldingMode::kFieldingNormal
                                              : PresetFieldingMode::kFieldingAttacking;
    m_Field.Get()->SetFieldingArrangementOnGroundAndUi(type - 1, mode);
    if (Text* text = m_FieldText.Get())
        text->SetText(GetFieldName(m_Field.Get()->GetField()));
}

// "preset offspin left" places the fielders as in that preset.
void FieldingTrial::PlacePreset(const std::string& words)
{
    std::istringstream stream(words);
    std::string        begin, type, hand;
    stream >> begin >> type >> hand;
    // OnHit passes the same text to SetField and to this method, so ordinary field texts end here.
    if (begin != "preset")
        return;

    std::vector<FieldPreset> presets;
    // Put into capitals to match the names of the enum; a type that isn't recognised counts as
    // FAST. Likewise, a hand that doesn't begin with a small l counts as right.
    const auto bowler  = FromText<FieldPreset::BowlerType>(Utf8::ToUpper(type)).value_or(FieldPreset::BowlerType::FAST);
    const auto batsman = hand.starts_with('l') ? FieldPreset::Hand::LEFT : FieldPreset::Hand::RIGHT;
    if (!LoadTable("Data/GamePlay/FieldPresets", presets))
        return;
    const std::optional<NinePositions>    places   = LoadPosition(presets, bowler, batsman, Random::Other());
    const std::vector<FielderController*> fielders = m_Fielders.Get()->GetFielders();
    // The test of places has to come first in the condition, because the size of an empty optional
    // can't be read. The shorter of the two lists sets the end. Each fielder gets his position
    // from the preset but his named place from the current field, which is why SetField runs
    // before this.
    for (std::size_t i = 0; places && i < std::min(fielders.size(), places->size()); ++i)
        fielders[i]->SetInitialParameters((*places)[i], m_Field.Get()->GetField().places[i]);
    if (Text* text = m_FieldText.Get())
        text->SetText(places ? "Preset for " + ToText(bowler) : "There is no such preset.");
}

void FieldingTrial::OnHit()
{
    GamePlayController* play = GamePlayController::Instance();
    if (!play || !m_Ball)
        return;
    // The last ball may have left the clock stopped at one of its moments.
    OnGoOn();
    SetField(m_FieldInput ? m_FieldInput.Get()->GetText() : "");
    play->ResetGamePlayCycle(false, false, false);
    PlacePreset(m_FieldInput ? m_FieldInput.Get()->GetText() : "");
    m_Bowler.Get()->GetTransform().SetPose(m_BowlerPlace, NoRotation);
    m_Fielders.Get()->OnBowlingStarted();
    // Hit is found by its name, so this text has to agree with METHOD(Hit).
    CallLater("Hit", SecondsToGetReady);
}

void FieldingTrial::Hit()
{
    // Read after the delay, so a change typed within a second of OnHit still counts for this ball.
    const std::string words = m_HitInput ? m_HitInput.Get()->GetText() : "";
    if (words.starts_with(Left))
        return Bowl(words.substr(Left.size()));
    m_Ball.Get()->Hit(Bat, ReadStroke(words).GetVelocity(Defines::BatsmanHand::kRightHand));
}

// The batsman leaves the ball.
void FieldingTrial::Bowl(const std::string& words)
{
    constexpr Vector3 Release{ -0.6f, 2.1f, -8.7f };

    Ball&       ball = *m_Ball.Get();
    const auto& rows = GameDataReader::Instance().m_BowlerDeliveryConfiguration_KV;
    Vector3     pitch(-0.3f, 0, 5);
    // Length comes before side: "leave 7 0.4" pitches at z 7 and x 0.4, and "leave" alone keeps 5
    // and -0.3.
    std::istringstream(words) >> pitch.z >> pitch.x;
    if (rows.empty())
        return;
    ball.SetPitchPointPosition(pitch);
    // The first row of the table serves for both the delivery's configuration and its type.
    ball.SetBallReleaseParameters(rows.front(), BowlingStyle::Fast, rows.front().deliveryType, 0.7f, false, 0, Release);
    ball.Activate(true, true);
}

void FieldingTrial::OnRun()
{
    GamePlayController::Instance()->GetBatsmanController()->OnRunButtonClick(BattingButton::kButtonStartRunning);
    OnGoOn();
}

void FieldingTrial::OnGoOn()
{
    Clock::Get().SetScale(1);
}

void FieldingTrial::OnFrame()
{
    const std::string moment = GetMoment();
    // Time stops only on the frame in which the moment changes. After OnGoOn the same moment runs
    // on, since m_Moment already holds it, and the next one stops time again. "Ready" and "Hit"
    // are waiting states and don't stop it.
    if (m_Stops && moment != m_Moment && moment != "Ready" && moment != "Hit")
        Clock::Get().SetScale(0);
    m_Moment = moment;
    if (Text* text = m_ResultText.Get())
        text->SetText(m_Moment);
    FilmFielder();
}

const FielderControllerBase* FieldingTrial::GetTaker() const
{
    const Ball* ball = m_Ball.Get();
    // A released ball with an empty path hasn't been hit, so it goes to the guard at the keeper's
    // end.
    if (ball && ball->GetIsBallReleased() && ball->GetPath().GetIsEmpty())
        return m_Fielders.Get()->GetGuard(true);
    return m_Fielders.Get()->GetTaker();
}

// A word for each moment that should be seen; empty otherwise
std::string FieldingTrial::GetMoment() const
{
    constexpr float Before = 0.3f, Just = 0.1f;

    // The first check that holds gives the word, so their order is a ranking.
    const Ball*                  ball  = m_Ball.Get();
    const FielderControllerBase* taker = GetTaker();
    if (!ball || !ball->GetIsBallReleased())
        return "Ready";
    const GamePlayController* play = GamePlayController::Instance();
    // A throw is required, so stumps broken without one don't count here and can still end as
    // "Out" below. With a throw, "Broken" wins over "Out".
    if ((play->GetStumpAtBatsman()->GetIsBroken() || play->GetStumpAtBowler()->GetIsBroken()) &&
        ball->GetThrowType() != ThrowType::kNone)
        return "Broken";
    if (GamePlayController::Instance()->GetBallOutcome().outEvent != BattingStatus::kNone)
        return "Out";
    // With nobody to take it, the ball is going to the boundary.
    if (!taker)
        return ball->GetPath().GetBoundaryRuns() == 6 ? "Six" : "Four";
    if (ball->GetBallState() == CurrentBallState::FielderThrow)
        return "Thrown";
    if (taker->GetIsThrowing())
        return "Throws";
    // A guard other than the taker holds the ball, so the throw has arrived. A guard who took the
    // ball himself is skipped and shows as "Taken".
    for (const bool isAtKeepersEnd : { true, false })
        if (const StumpsGuard* guard = m_Fielders.Get()->GetGuard(isAtKeepersEnd);
            guard && guard != taker && guard->GetBallCaught())
            return "Back";
    if (taker->GetBallCaught())
        return "Taken";
    if (taker->GetHasDropped())
        return "Dropped";
    // A ball that wasn't hit is timed from its release, a hit one by its travel time. With a
    // takeTime of 2 seconds, 1.5 gives "Hit", 1.75 "Reaches" and 1.95 "Now"; a take that is
    // overdue also stays "Now".
    const float passed = ball->GetPath().GetIsEmpty() ? ball->GetTimeSinceRelease() : ball->getBallTraveledTime();
    const float left   = taker->GetGathering().takeTime - passed;
    return left < Just ? "Now" : left < Before ? "Reaches" : "Hit";
}

void FieldingTrial::FilmFielder()
{
    const FielderControllerBase* taker  = GetTaker();
    const Ball*                  ball   = m_Ball.Get();
    GameObject*                  camera = m_Close.Get();
    // Without a taker, as on a boundary, the camera keeps its last pose.
    if (!camera || !taker)
        return;
    // From the side away from the ball, and a little in front of the fielder
    Vector3 place = taker->GetBody().GetPosition();
    Vector3 ahead = taker->GetGathering().facing;
    // For throws, the camera shows the target.
    if (ball && ball->GetThrowType() != ThrowType::kNone)
    {
        // The stumps thrown at replace the fielder, and ahead points from them towards the middle
        // of the pitch.
        const bool isAtKeepersEnd = GetIsAtKeepersEnd(ball->GetThrowType());
        place                     = { 0, 0, isAtKeepersEnd ? StumpsZ : -StumpsZ };
        ahead                     = { 0, 0, isAtKeepersEnd ? -1 : 1 };
    }
    // For a throw to the keeper's end, ahead is (0, 0, -1), which puts the camera 5.5 up the pitch
    // from the stumps, at x -4.5 and height 1.7. It looks at a point 0.9 above the ground there.
    const Vector3 from = place + ahead * 5.5f + glm::cross(Up, ahead) * 4.5f + Up * 1.7f;
    camera->GetTransform().SetPose(from, LookRotation(place + Up * 0.9f - from));
}
