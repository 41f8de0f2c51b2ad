#pragma once

// Kinds of deliveries and shots. Numbers are saved and sent, names are keys of files: never change either.
namespace Defines
{
enum class ShotType { None = -1, Push, Stroke, Loft, Defence, MoveLeftRight };

enum class ProShotType { None = -1, Backfoot, Frontfoot, Advanced, Leave, BackFrontFoot };

// The direction of a shot, clockwise from straight ahead for a right-handed batsman.
enum class JoystickDirection {
    Extra = -1,
    Centre,
    Up,
    RightUp1,
    RightUp2,
    RightDown1,
    RightDown2,
    Down,
    LeftDown1,
    LeftDown2,
    LeftUp1,
    LeftUp2
};

enum class BowlingDeliveryType {
    kButtonOk = -1,
    kStraight,
    kOutSwinger,
    kInSwinger,
    kLegCutter,
    kOffCutter,
    kSlow,
    kReverseSwing,
    kOffSpin,
    kTopSpinOff,
    kDoosra,
    kDrifter,
    kCarrom,
    kLegSpin,
    kGoogly,
    kTopSpinLeg,
    kFlipper,
    kArm,
    kDrifterLeg,
    kCount
};
}
