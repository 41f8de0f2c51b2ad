/*
 * Bowls a ball at the batsman, times his shot to meet it, and leaves the rest to physics. OnBowl
 * puts the ball in the hand, Release launches it and schedules PlayShot, and OnCollisionEnter
 * records the hit. They share m_Phase, by which OnStep knows whether to hold the ball to the hand
 * and OnFrame picks its texts. OnBowl can start again from any phase.
 */
#include "tools/warmup/WarmUp.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"

#include <fmt/format.h>

REFLECT(WarmUp)
{
    FIELD(m_Bowler);
    FIELD(m_Batsman);
    FIELD(m_FollowingCamera);
    FIELD(m_DayTime);
    FIELD(m_NightTime);
    FIELD(m_TitleText);
    FIELD(m_NumbersText);
    METHOD(OnBowl);
    METHOD(OnSpeedChanged);
    METHOD(OnNightChanged);
    METHOD(OnSlowMotionChanged);
    METHOD(OnCollisionEnter);
    // CallLater names this method and PlayShot by strings, so a new name must be changed there
    // too.
    METHOD(Release);
    METHOD(PlayShot);
}

namespace
{
constexpr float KmhPerMetrePerSecond = 3.6f;
constexpr float BallRadius           = 0.036f;
constexpr float SlowMotion           = 0.25f;

// From the two clips: when the ball leaves the hand, and when and where it meets the bat.
constexpr float   ReleaseSeconds = 3.2f;
constexpr float   ContactSeconds = 0.33f;
constexpr Vector3 ContactPlace{ -0.62f, 0.28f, 0.3f };

// For ball and ground alike, so their average is the same. A bowled ball keeps its speed on the pitch; a hit ball slows down.
constexpr float Bounciness   = 0.5f;
constexpr float BallFriction = 0.5f;
constexpr float AirDrag      = 0.25f;

// The velocity for a ball that bounces once and then reaches `to`. If that is impossible, straight to it.
Vector3 AimWithBounce(Vector3 from, Vector3 to, float speed)
{
    constexpr float PitchStep = 0.02f;

    const Vector3 way(to.x - from.x, 0, to.z - from.z);
    const float   distance = glm::length(way);
    const float   gravity  = -Physics::Get().GetGravity().y;
    // Tries bounces from just before the target back towards the bowler, and takes the first from
    // which the ball rises high enough.
    for (float behind = PitchStep; behind < distance; behind += PitchStep)
    {
        // For example, at 30 m/s over 18 m, from 2 m up and with gravity 9.8, a bounce 3 m before
        // the target means 0.5 s of fall and 0.1 s of rise. The ball starts at -1.48 m/s, leaves
        // the pitch at 3.19 m/s and arrives 0.31 m high, enough for a target at 0.28 m.
        const float fall = (distance - behind) / speed;
        const float rise = behind / speed;
        // Brings the ball's centre to one radius above height 0 just at the bounce, so the pitch
        // must lie at that height.
        const float up   = (BallRadius - from.y) / fall + gravity * fall / 2;
        const float off  = (gravity * fall - up) * Bounciness;
        if (BallRadius + off * rise - gravity * rise * rise / 2 >= to.y)
            return way / distance * speed + Up * up;
    }
    return glm::normalize(to - from) * speed;
}
}

void WarmUp::OnStart()
{
    if (Animator* bowler = m_Bowler.Get())
        m_Hand = bowler->GetGameObject().FindBelow("Hand_R_J");
}

void WarmUp::OnBowl()
{
    Animator* bowler = m_Bowler.Get();
    if (!bowler || !m_Hand)
        return;
    // Without this, a Release or PlayShot still waiting from the last ball would disturb the new
    // one.
    CancelAllCalls();
    m_Phase = Phase::InHand;
    GetComponent<Body>()->SetKinematic(true);
    if (GameObject* camera = m_FollowingCamera.Get())
        camera->SetActive(false);
    bowler->Play("Bowl", 0, 0.2f);
    CallLater("Release", ReleaseSeconds);
}

void WarmUp::Release()
{
    m_Phase              = Phase::Bowled;
    Body&         body   = *GetComponent<Body>();
    const Vector3 from   = m_Hand.Get()->GetTransform().GetPosition();
    const Vector3 to     = FindContactPlace();
    const float   speed  = m_SpeedKmh / KmhPerMetrePerSecond;
    const float   flight = glm::distance(Vector2(from.x, from.z), Vector2(to.x, to.z)) / speed;
    // The last hit left friction and drag on the ball. Both go back to 0, because the aim and the
    // flight time count on a constant horizontal speed.
    GetComponent<SphereCollider>()->SetSurface(0, Bounciness);
    body.SetKinematic(false);
    body.SetDrag(0);
    body.SetSpin(Zero);
    body.Place(from);
    body.SetVelocity(AimWithBounce(from, to, speed));
    // The clip needs 0.33 s to reach contact. At 105 km/h, or 29.2 m/s, 18 m take 0.62 s, so the
    // shot starts 0.29 s after the release.
    CallLater("PlayShot", flight - ContactSeconds);
}

void WarmUp::PlayShot()
{
    if (Animator* batsman = m_Batsman.Get())
        batsman->Play("Shot", 0, 0.05f);
}

Vector3 WarmUp::FindContactPlace() const
{
    const Animator* batsman = m_Batsman.Get();
    return batsman ? batsman->GetTransform().ToWorld(ContactPlace) : Zero;
}

void WarmUp::OnCollisionEnter(const Contact* contact)
{
    const std::string& met = contact->other.GetGameObject().GetTag();
    // Only the first touch of a bowled ball is a hit; later ones count as ordinary contacts, heard
    // above a closing speed of 1.
    if (met == "Bat" && m_Phase == Phase::Bowled)
    {
        m_Phase = Phase::Hit;
        GetComponent<SphereCollider>()->SetSurface(BallFriction, Bounciness);
        GetComponent<Body>()->SetDrag(AirDrag);
        if (GameObject* camera = m_FollowingCamera.Get())
            camera->SetActive(true);
        PlaySound("BatMiddle1");
    }
    else if (met == "Stumps")
        PlaySound("Stumps1");
    else if (contact->closingSpeed > 1)
        PlaySound("BallOnPitch1");
}

void WarmUp::PlaySound(std::string_view name)
{
    GetComponent<AudioSource>()->PlayOnce(Resources::Get().Load<AudioClip>(fmt::format("Sounds/{}", name)));
}

void WarmUp::OnStep()
{
    if (m_Phase == Phase::InHand && m_Hand)
        GetComponent<Body>()->Place(m_Hand.Get()->GetTransform().GetPosition());
}

void WarmUp::OnFrame()
{
    const Vector3     way    = GetTransform().GetPosition() - FindContactPlace();
    const float       metres = glm::length(Vector2(way.x, way.z));
    const std::string speed  = fmt::format("{:.0f} km/h", m_SpeedKmh);
    const bool        isHit  = m_Phase == Phase::Hit;
    if (Text* title = m_TitleText.Get())
        title->SetText(isHit ? "Well hit" : m_Phase == Phase::Bowled ? "Watch the ball" : "Warm-up");
    if (Text* numbers = m_NumbersText.Get())
        numbers->SetText(isHit ? fmt::format("{}, {:.0f} m", speed, metres) : speed);
}

void WarmUp::OnNightChanged(bool isNight)
{
    if (GameObject* day = m_DayTime.Get())
        day->SetActive(!isNight);
    if (GameObject* night = m_NightTime.Get())
        night->SetActive(isNight);
}

void WarmUp::OnSlowMotionChanged(bool isSlow)
{
    // Shortens the steps of physics as well; otherwise slow motion wouldn't be smooth.
    Clock&      clock = Clock::Get();
    const float scale = isSlow ? SlowMotion : 1;
    // Dividing by the old scale first makes repeated calls harmless: a step of 0.02 becomes 0.005
    // in slow motion, stays 0.005 if that is set again, and returns to 0.02. The old scale must be
    // read before SetScale replaces it.
    clock.SetStepSeconds(clock.GetStepSeconds() / clock.GetScale() * scale);
    clock.SetScale(scale);
}
