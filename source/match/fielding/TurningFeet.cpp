#include "match/fielding/TurningFeet.h"

#include "engine/animation/Limb.h"
#include "engine/scenes/GameObject.h"

#include <cmath>

void TurningFeet::Find(const GameObject& body)
{
    const auto findLeg = [&](const std::string& side) {
        return Leg{ body.FindBelow("Thigh" + side), body.FindBelow("Shin" + side), body.FindBelow("Foot" + side) };
    };
    m_Legs = { findLeg("_R_J"), findLeg("_L_J") };
}

void TurningFeet::OnPosed(bool isTurning, float seconds)
{
    for (Leg& leg : m_Legs)
        if (leg.thigh && leg.shin && leg.foot && (isTurning || leg.offset != Zero))
            Move(leg, isTurning, seconds);
        else
            leg.isStill = false;
}

// A foot that stands is held until it lifts, even if the turn ends before, or until the body has turned too far for it: then it
// steps. In the air it returns to its place in the clip.
void TurningFeet::Move(Leg& leg, bool isTurning, float seconds)
{
    constexpr float AnkleOnGround = 0.105f, Farthest = 0.3f, AtHome = 0.04f, StepHeight = 0.07f;  // metres
    constexpr float ReturnSeconds = 0.035f;

    const Vector3 place    = leg.foot.Get()->GetTransform().GetPosition();
    const bool    isAtHome = glm::length(leg.offset) < AtHome;
    const bool    wasStill = std::exchange(leg.isStill, place.y < AnkleOnGround && (leg.isStill || (isTurning && isAtHome)));
    if (leg.isStill && !wasStill)
        leg.stands = place + leg.offset;
    const Vector3 toStand = Vector3(1, 0, 1) * (leg.stands - place);
    leg.isStill           = leg.isStill && glm::length(toStand) < Farthest;
    leg.offset            = leg.isStill ? toStand : leg.offset * std::exp(-seconds / ReturnSeconds);

    const float part = Clamp01(glm::length(leg.offset) / Farthest);
    const float lift = leg.isStill ? 0 : 4 * StepHeight * part * (1 - part);
    BendLimb(leg.thigh.Get()->GetTransform(), leg.shin.Get()->GetTransform(), leg.foot.Get()->GetTransform(),
             place + leg.offset + Up * lift);
    if (!leg.isStill && part < 0.01f)
        leg.offset = Zero;
}
