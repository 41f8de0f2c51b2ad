/*
 * Reacts when something enters the net's trigger: a released ball gets the contact's normal, then
 * a short tween moves the net out and back.
 */
#include "modes/nets/BallHitNetScript.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "match/ball/Ball.h"

REFLECT(BallHitNetScript)
{
    METHOD(OnTriggerEnter);
}

void BallHitNetScript::OnTriggerEnter(const Contact* contact)
{
    constexpr float Bulge = 0.12f, Seconds = 0.12f;  // metres

    Ball* ball = contact->other.GetGameObject().Get<Ball>();
    // Other objects, and a ball that isn't released yet, leave the net at rest.
    if (!ball || !ball->GetIsBallReleased())
        return;
    ball->HitNet(contact->normal);

    // Starts from the resting place, even if the last ball still moves the net.
    Transform& net = GetTransform();
    Tweens::Get().Finish(m_Bulge);
    // Two loops back and forth are one way out and one way home, so the net ends where it began
    // and the next hit can measure its target from there.
    m_Bulge =
        Tweens::Get().Start({ net,
                              &Transform::GetLocalPosition,
                              &Transform::SetLocalPosition,
                              net.GetLocalPosition() - contact->normal * Bulge,
                              Seconds,
                              { .loops = 2, .loop = TweenOptions::Loop::BackAndForth, .clock = TweenOptions::Clock::Game } });
}
