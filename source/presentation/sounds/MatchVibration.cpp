/*
 * Shakes the device when the ball makes contact or a wicket is broken. Each event is turned into a
 * strength and a duration, and Vibrate decides whether that reaches the player.
 */
#include "presentation/sounds/MatchVibration.h"

#include "core/settings/Settings.h"
#include "engine/input/Rumble.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/BallContact.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"

REFLECT(MatchVibration)
{}

namespace
{
struct Shake
{
    float strength, seconds;
};
constexpr Shake OffTheEdge{ 0.25f, 0.05f }, OffTheBat{ 0.6f, 0.08f }, OnThePads{ 0.4f, 0.15f }, OnTheStumps{ 1, 0.3f };

Shake GetShake(const BallContact& contact)
{
    if (contact.kind == BallContact::Kind::Bat)
        return contact.GetIsEdge() ? OffTheEdge : OffTheBat;
    // Pads and body share one shake, as whatever is neither bat nor stumps ends up here.
    return contact.kind == BallContact::Kind::Stumps ? OnTheStumps : OnThePads;
}

void Vibrate(Shake shake)
{
    const GamePlayController* play = GamePlayController::Instance();
    // Stays still in replays and when the computer plays, even with the setting on. Match info
    // isn't asked for, so the nets vibrate too.
    if (play && !play->GetIsReplay() && !play->isPlayedByComputer && Settings::GetIsOn(Settings::Switch::Vibration))
        Rumble(shake.strength, shake.seconds);
}
}

void MatchVibration::OnCreate()
{
    MatchEvents::Get().onBallContact.Add(*this, [](const BallContact& contact) { Vibrate(GetShake(contact)); });
    MatchEvents::Get().onWicketBroken.Add(*this, [](bool) { Vibrate(OnTheStumps); });
}
