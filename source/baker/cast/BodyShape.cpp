/*
 * Describes the resting body as distance functions in metres, negative inside, from which skin and
 * clothes can be shaped. Limbs and trunk are lofts through tables of cross-sections, the face is
 * built from simple solids, and Join melts parts into each other over a given width. Tables for
 * paired parts describe the right side only, and places are mirrored onto it before they are
 * measured. The face and the shoe have coordinates of their own, so places must be converted on
 * the way in and out.
 */
#include "baker/cast/BodyShape.h"

#include "baker/cast/Skeleton.h"

#include <algorithm>

namespace
{
constexpr float   HeadScale = 1.05f;
// The head grows around this point near the throat, which therefore stays in place when the scale
// changes.
constexpr Vector3 HeadPivot(0, 1.60f, 0);

const LoftAxes Upright{ Zero, Up, Right, Forward };

LoftAxes GetLegAxes()
{
    const Vector3 along = glm::normalize(Skeleton::GetAnkle() - Skeleton::GetHip());
    // Taking away the part of Right that lies along the leg leaves a direction square to it;
    // along.x is their dot product.
    const Vector3 side  = glm::normalize(Right - along * along.x);
    // The order of the cross product matters: with a leg pointing down and side to the right it
    // gives forward, and the other order would swap the front and back columns.
    return { Skeleton::GetHip(), along, side, glm::normalize(glm::cross(along, side)) };
}

Loft MakeTrunk()
{
    // The origin is zero and the axis is up, so the first column is the height above the ground.
    // Width, like front and back, counts from the centre: 0.196 at the hips makes 0.39 m across.
    return Loft(Upright,
                {
                    //height   centre          width   front   back
                    { 0.860f, 0, -0.004f, 0.196f, 0.137f, 0.150f },
                    { 0.930f, 0, -0.004f, 0.190f, 0.132f, 0.147f },
                    { 1.000f, 0, -0.002f, 0.178f, 0.122f, 0.132f },
                    { 1.080f, 0, 0.000f, 0.166f, 0.114f, 0.113f },
                    { 1.170f, 0, 0.000f, 0.168f, 0.112f, 0.108f },
                    { 1.260f, 0, -0.002f, 0.181f, 0.119f, 0.114f },
                    { 1.340f, 0, -0.004f, 0.192f, 0.123f, 0.118f },
                    { 1.410f, 0, -0.008f, 0.188f, 0.112f, 0.116f },
                    { 1.460f, 0, -0.012f, 0.166f, 0.092f, 0.106f },
                    { 1.500f, 0, -0.016f, 0.136f, 0.074f, 0.090f },
                    { 1.525f, 0, -0.018f, 0.104f, 0.070f, 0.076f },
                    { 1.545f, 0, -0.016f, 0.079f, 0.070f, 0.066f },
                    { 1.572f, 0, -0.014f, 0.074f, 0.073f, 0.062f },
                },
                2.25f);
}

Loft MakeSleeve()
{
    // Starts 5 cm before the shoulder, so that its end is buried in the trunk, and stops at 0.25,
    // above the elbow at 0.292.
    return Loft(BodyShape::GetArmAxes(), {
                                             { -0.05f, 0, -0.024f, 0.052f, 0.042f, 0.046f },
                                             { 0.00f, 0, -0.012f, 0.064f, 0.052f, 0.058f },
                                             { 0.05f, 0, -0.004f, 0.067f, 0.057f, 0.062f },
                                             { 0.12f, 0, 0, 0.064f, 0.057f, 0.061f },
                                             { 0.19f, 0, 0, 0.065f, 0.056f, 0.063f },
                                             { 0.25f, 0, 0, 0.066f, 0.056f, 0.065f },
                                         });
}

Loft MakeJacketSleeve()
{
    // Reaches past the wrist at 0.554, so the bare forearm is covered.
    return Loft(BodyShape::GetArmAxes(), {
                                             { -0.05f, 0, -0.020f, 0.052f, 0.044f, 0.046f },
                                             { 0.00f, 0, -0.008f, 0.062f, 0.054f, 0.058f },
                                             { 0.10f, 0, 0, 0.061f, 0.055f, 0.059f },
                                             { 0.29f, 0, 0, 0.055f, 0.051f, 0.054f },
                                             { 0.40f, 0, 0, 0.051f, 0.047f, 0.048f },
                                             { 0.53f, 0, 0, 0.041f, 0.035f, 0.036f },
                                             { 0.60f, 0, 0, 0.040f, 0.034f, 0.035f },
                                         });
}

Loft MakeArm()
{
    // With the arm's axes, width runs across the palm, and front is the side of the back of the
    // hand. The palm is 0.045 to each side but only 0.0155 towards its back. The arm starts inside
    // the short sleeve and has to stay thinner than it up to 0.25, or skin would come through the
    // cloth.
    return Loft(BodyShape::GetArmAxes(), {
                                             { 0.080f, 0.004f, 0, 0.0530f, 0.0490f, 0.0530f },
                                             { 0.180f, 0.006f, 0, 0.0530f, 0.0470f, 0.0520f },
                                             { 0.250f, 0.002f, 0, 0.0460f, 0.0430f, 0.0450f },
                                             { 0.292f, -0.003f, 0, 0.0430f, 0.0420f, 0.0420f },  // elbow
                                             { 0.340f, 0, 0, 0.0485f, 0.0445f, 0.0460f },
                                             { 0.380f, 0, 0, 0.0470f, 0.0430f, 0.0440f },
                                             { 0.460f, 0, 0, 0.0370f, 0.0330f, 0.0340f },
                                             { 0.520f, 0, 0, 0.0290f, 0.0235f, 0.0240f },
                                             { 0.554f, 0, 0, 0.0285f, 0.0205f, 0.0210f },  // wrist
                                             { 0.580f, 0.002f, 0, 0.0360f, 0.0185f, 0.0220f },
                                             { 0.610f, 0.002f, 0, 0.0435f, 0.0175f, 0.0215f },
                                             { 0.645f, 0, 0, 0.0450f, 0.0155f, 0.0175f },
                                             { 0.660f, 0, -0.001f, 0.0410f, 0.0115f, 0.0125f },  // knuckles
                                         });
}

Loft MakeLeg()
{
    // These are the measures of a trouser leg, as GetTrousers uses them. The centre moves 10 mm
    // forward at the knee, and behind the calf the back grows again to 0.078.
    return Loft(GetLegAxes(), {
                                  { -0.02f, -0.002f, -0.004f, 0.080f, 0.096f, 0.104f },
                                  { 0.06f, 0, 0, 0.088f, 0.097f, 0.106f },
                                  { 0.16f, 0, 0.002f, 0.090f, 0.093f, 0.098f },
                                  { 0.28f, 0, 0.004f, 0.084f, 0.086f, 0.084f },
                                  { 0.37f, 0, 0.008f, 0.073f, 0.074f, 0.072f },
                                  { 0.42f, 0, 0.010f, 0.069f, 0.072f, 0.066f },  // knee
                                  { 0.48f, 0, 0.006f, 0.066f, 0.066f, 0.070f },
                                  { 0.56f, 0, -0.002f, 0.067f, 0.060f, 0.078f },
                                  { 0.64f, 0, -0.004f, 0.064f, 0.056f, 0.074f },
                                  { 0.74f, 0, 0, 0.060f, 0.055f, 0.064f },
                                  { 0.80f, 0, 0.004f, 0.062f, 0.062f, 0.066f },
                                  { 0.83f, 0, 0.008f, 0.065f, 0.070f, 0.068f },
                              });
}

Loft MakeNeck()
{
    // Both ends are hidden: the lower one in the trunk, the upper one in the head. At the trunk's
    // top, 1.572, the neck is about 16 mm narrower to each side, which leaves room for a collar.
    return Loft(Upright, {
                             { 1.44f, 0, -0.030f, 0.0800f, 0.066f, 0.062f },
                             { 1.50f, 0, -0.026f, 0.0620f, 0.058f, 0.056f },
                             { 1.55f, 0, -0.020f, 0.0585f, 0.056f, 0.054f },
                             { 1.62f, 0, -0.012f, 0.0570f, 0.054f, 0.054f },
                             { 1.66f, 0, -0.010f, 0.0520f, 0.050f, 0.050f },
                         });
}

// Heel to toe.
Loft MakeShoe()
{
    // The axis points forward here, so front means up and back means down. Centre minus back is
    // the height of the sole: 0.036 - 0.036 = 0 under the foot, but 0.029 - 0.015 = 14 mm at the
    // toe, which is lifted. Changing one of the two columns alone makes the shoe float or sink.
    return Loft({ Zero, Forward, Right, Up },
                {
                    { -0.072f, 0, 0.034f, 0.022f, 0.034f, 0.026f },
                    { -0.058f, 0, 0.036f, 0.034f, 0.060f, 0.034f },
                    { -0.020f, 0, 0.036f, 0.038f, 0.074f, 0.036f },
                    { 0.030f, -0.002f, 0.034f, 0.040f, 0.062f, 0.034f },
                    { 0.080f, -0.002f, 0.032f, 0.047f, 0.040f, 0.032f },
                    { 0.130f, 0, 0.031f, 0.049f, 0.030f, 0.030f },
                    { 0.165f, -0.004f, 0.030f, 0.041f, 0.024f, 0.026f },
                    { 0.188f, -0.008f, 0.029f, 0.022f, 0.014f, 0.015f },
                },
                2.8f);
}

Quaternion GetShoeTurn()
{
    // Turns the toes of the right shoe outwards; the left one follows by mirroring.
    return glm::angleAxis(7 * RadiansPerDegree, Up);
}

Vector3 GetShoeOrigin()
{
    // The shoe stands on the ground, whatever the height of the ankle.
    return Vector3(Skeleton::GetAnkle().x, 0, Skeleton::GetAnkle().z + 0.006f);
}

// The skull with the face's features. Their order matters, because later ones keep sharper edges.
float GetFace(Vector3 place)
{
    // Paired features are measured from the mirrored place, those in the middle from the place
    // itself.
    const Vector3 half = OnRightSide(place);

    const float cranium = DistanceToEllipsoid(place, { 0, 1.728f, -0.012f }, { 0.0775f, 0.092f, 0.0955f });
    const float brow    = DistanceToEllipsoid(place, { 0, 1.745f, 0.020f }, { 0.0660f, 0.070f, 0.072f });
    const float muzzle  = DistanceToEllipsoid(place, { 0, 1.668f, 0.030f }, { 0.0600f, 0.082f, 0.0625f });
    const float jaw     = DistanceToCone(half, { 0.049f, 1.645f, 0.004f }, { 0.019f, 1.608f, 0.066f }, 0.0185f, 0.0165f);
    // The two balls sit 8 mm beside the middle with a radius of 17 mm, so they overlap into one
    // broad chin.
    const float chin    = DistanceToBall(half, { 0.008f, 1.606f, 0.0725f }, 0.0170f);
    const float cheek   = DistanceToBall(half, { 0.039f, 1.677f, 0.0590f }, 0.0205f);
    const float flesh   = DistanceToEllipsoid(half, { 0.033f, 1.650f, 0.0470f }, { 0.0260f, 0.0340f, 0.0300f });
    const float ridge   = DistanceToCone(half, { 0.010f, 1.7165f, 0.0855f }, { 0.043f, 1.7175f, 0.0670f }, 0.010f, 0.010f);
    const float socket  = DistanceToEllipsoid(half, { 0.031f, 1.699f, 0.104f }, { 0.0185f, 0.0110f, 0.0155f });
    const float eyeball = DistanceToBall(half, { 0.0305f, 1.6985f, 0.0705f }, 0.0155f);
    const float bridge  = DistanceToCone(place, { 0, 1.710f, 0.0855f }, { 0, 1.6745f, 0.1030f }, 0.0080f, 0.0115f);
    const float nostril = DistanceToBall(half, { 0.0110f, 1.6700f, 0.0945f }, 0.0085f);
    const float lipTop  = DistanceToEllipsoid(place, { 0, 1.6405f, 0.0850f }, { 0.0235f, 0.0060f, 0.0105f });
    const float lipLow  = DistanceToEllipsoid(place, { 0, 1.6300f, 0.0840f }, { 0.0195f, 0.0066f, 0.0105f });

    float face = Join(cranium, brow, 0.03f);
    face       = Join(face, muzzle, 0.03f);
    face       = Join(face, jaw, 0.024f);
    face       = Join(face, chin, 0.018f);
    face       = Join(face, cheek, 0.024f);
    face       = Join(face, flesh, 0.010f);
    face       = Join(face, ridge, 0.016f);
    // The socket is cut after the ridge, so that it hollows the ridge from below, and before the
    // eyeball, which would otherwise be cut away as well.
    face       = Carve(face, socket, 0.012f);
    face       = Join(face, eyeball, 0.005f);
    face       = Join(face, bridge, 0.013f);
    face       = Join(face, nostril, 0.008f);
    face       = Join(face, lipTop, 0.008f);
    // The lips overlap by only about 2 mm in height, and their narrow joins keep the line between
    // them visible.
    return Join(face, lipLow, 0.007f);
}
}

float BodyShape::GetShirt(Vector3 place)
{
    const Vector3 half         = OnRightSide(place);
    const float   chest        = DistanceToEllipsoid(half, { 0.085f, 1.385f, 0.062f }, { 0.085f, 0.07f, 0.058f });
    const float   shoulderBone = DistanceToEllipsoid(half, { 0.085f, 1.40f, -0.075f }, { 0.08f, 0.09f, 0.05f });

    // Cloth is loose in the armpit and close on the shoulder, where loose cloth would look swollen.
    const float slack = Lerp(0.075f, 0.03f, SmoothStep(1.40f, 1.50f, place.y));
    // The sleeve is measured from the mirrored place and so serves both arms. The slack is 0.075
    // up to a height of 1.40, 0.0525 at 1.45 and 0.03 from 1.50 on. The result has no hem; GetAll
    // cuts it.
    const float trunk = Join(GetTrunkLoft().GetDistance(place), GetSleeveLoft().GetDistance(half), slack);
    return Join(Join(trunk, chest, 0.05f), shoulderBone, 0.05f);
}

float BodyShape::GetJacket(Vector3 place)
{
    const float slack = Lerp(0.06f, 0.03f, SmoothStep(1.40f, 1.50f, place.y));
    // Without the chest and shoulder shapes of the shirt, the jacket falls straighter.
    return Join(GetTrunkLoft().GetDistance(place), GetJacketSleeveLoft().GetDistance(OnRightSide(place)), slack);
}

float BodyShape::GetTrousers(Vector3 place)
{
    const Vector3 half    = OnRightSide(place);
    const float   hips    = DistanceToEllipsoid(place, { 0, 0.965f, -0.004f }, { 0.160f, 0.15f, 0.114f });
    const float   seat    = DistanceToEllipsoid(half, { 0.075f, 0.90f, -0.07f }, { 0.078f, 0.085f, 0.06f });
    const float   oneLeg  = GetLegLoft().GetDistance(half);
    // Near the middle both legs matter at every place. With the mirrored place alone, the join
    // between them would be missing and a crease would run along x = 0.
    const float   another = GetLegLoft().GetDistance(MirrorX(half));
    return Join(Join(Join(oneLeg, another, 0.03f), hips, 0.05f), seat, 0.04f);
}

float BodyShape::GetHead(Vector3 place)
{
    static const Loft neck = MakeNeck();
    // Dividing the place by HeadScale also shrinks distances, so they are multiplied again to be
    // metres before they meet the neck, which is not scaled. The loft is kept because this runs
    // many times for each ray.
    return Join(GetFace(ToFace(place)) * HeadScale, neck.GetDistance(place), 0.025f);
}

float BodyShape::GetArms(Vector3 place)
{
    return GetArmLoft().GetDistance(OnRightSide(place));
}

float BodyShape::GetHands(Vector3 place)
{
    static const Skeleton::Fingers fingers = Skeleton::GetFingers();

    const Vector3 half  = OnRightSide(place);
    float         hands = GetArms(place);
    for (const Finger& finger : fingers)
    {
        const Vector3 tip = finger.root + finger.direction * finger.length;
        // Each finger narrows to 80% at its tip. The small join of 10 mm rounds the gaps between
        // fingers without webbing them far.
        hands             = Join(hands, DistanceToCone(half, finger.root, tip, finger.radius, finger.radius * 0.8f), 0.010f);
    }
    return hands;
}

float BodyShape::GetShoes(Vector3 place)
{
    // Undoes FromShoe in reverse order: first the origin, then the turn. Mirroring has to come
    // before both, since they describe the right shoe.
    const Vector3 placeInShoe = glm::inverse(GetShoeTurn()) * (OnRightSide(place) - GetShoeOrigin());
    return GetShoeLoft().GetDistance(placeInShoe);
}

float BodyShape::GetAll(Vector3 place)
{
    // The larger distance cuts the shirt off: 10 cm below the hem the second term is 0.1, which
    // counts as outside.
    const float shirt = std::max(GetShirt(place), ShirtHem - place.y);
    // A plain minimum unites the parts without melting them, so clothes keep their borders against
    // skin. Fingers and jacket are not part of it.
    return std::min({ shirt, GetTrousers(place), GetHead(place), GetArms(place), GetShoes(place) });
}

// Walks along the ray by the distance that is left, and needs an origin inside the head and a
// direction of length 1. An origin already on or outside the skin is returned as it is, and after
// the last step the place reached so far is returned.
Vector3 BodyShape::FindSkinFromInside(Vector3 origin, Vector3 direction)
{
    constexpr int   MostSteps   = 60;
    constexpr float CloseEnough = 0.0002f, Caution = 0.8f;

    float way = 0;
    for (int step = 0; step < MostSteps; ++step)
    {
        const float distance = GetHead(origin + direction * way);
        if (distance > -CloseEnough)
            break;
        // Joined shapes and ellipsoids give only approximate distances, so a step takes 80% of the
        // way. Heading straight for the skin from 50 mm inside, steps are 40, 8, 1.6 and 0.4 mm.
        // The smallest step keeps the walk from stalling just before the skin.
        way += std::max(-distance * Caution, 2 * CloseEnough);
    }
    return origin + direction * way;
}

Vector3 BodyShape::GetDirectionInSkull(float turnDegrees, float elevationDegrees)
{
    const float turn = turnDegrees * RadiansPerDegree, elevation = elevationDegrees * RadiansPerDegree;
    // Turn 0 looks forward and 90 to the right, and elevation 90 looks up. The result has length
    // 1, as the walk to the skin requires.
    return Vector3(std::sin(turn) * std::cos(elevation), std::sin(elevation), std::cos(turn) * std::cos(elevation));
}

Vector3 BodyShape::FindSkinOfSkull(float turnDegrees, float elevationDegrees)
{
    // Starts in the middle of the skull, at a height of 1.705 once scaled. GetHead includes the
    // neck, so steep downward directions end on the throat.
    return FindSkinFromInside(FromFace({ 0, 1.70f, 0 }), GetDirectionInSkull(turnDegrees, elevationDegrees));
}

LoftAxes BodyShape::GetArmAxes()
{
    // Arms::Unroll measures its angle from the last of these axes, so tattoos would turn around
    // the arm if they changed.
    return { Skeleton::GetShoulder(), Skeleton::GetArmDirection(), Forward, Skeleton::GetBackOfHand() };
}

// This loft and those below are built on first use, which lets them ask the skeleton for its
// measures without depending on the order of global initialisation. The references stay valid
// until the program ends.
const Loft& BodyShape::GetTrunkLoft()
{
    static const Loft loft = MakeTrunk();
    return loft;
}

const Loft& BodyShape::GetSleeveLoft()
{
    static const Loft loft = MakeSleeve();
    return loft;
}

const Loft& BodyShape::GetJacketSleeveLoft()
{
    static const Loft loft = MakeJacketSleeve();
    return loft;
}

const Loft& BodyShape::GetArmLoft()
{
    static const Loft loft = MakeArm();
    return loft;
}

const Loft& BodyShape::GetLegLoft()
{
    static const Loft loft = MakeLeg();
    return loft;
}

const Loft& BodyShape::GetShoeLoft()
{
    static const Loft loft = MakeShoe();
    return loft;
}

Vector3 BodyShape::FromShoe(Vector3 placeInShoe)
{
    // Gives a place on the right shoe only; callers mirror it for the left.
    return GetShoeOrigin() + GetShoeTurn() * placeInShoe;
}

Vector3 BodyShape::FromFace(Vector3 placeInFace)
{
    // A height of 1.70 in the face becomes 1.60 + 0.10 * 1.05 = 1.705 on the body.
    return (placeInFace - HeadPivot) * HeadScale + HeadPivot;
}

Vector3 BodyShape::ToFace(Vector3 place)
{
    // The exact inverse of FromFace, so both must use the same pivot and scale: 1.705 becomes 1.70
    // again.
    return (place - HeadPivot) / HeadScale + HeadPivot;
}
