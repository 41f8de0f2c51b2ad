#pragma once

#include "core/defines/FielderType.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <bitset>
#include <span>
#include <vector>

// Degrees as the striker sees the ground: 0 is past the keeper, 90 square on his leg side, 180 past the bowler.
struct AngleData
{
    float minAngle = 0;
    float maxAngle = 0;
};

struct PlacedFielder
{
    Vector3     place = Zero;
    FielderType type  = FielderType::None;
};

// Where the field is open. The computer's batsmen aim there. Made anew whenever the field is set for a striker; without any
// field everything is closed.
class FieldGaps
{
public:
    void Update(Vector3 striker, Defines::BatsmanHand hand, std::span<const PlacedFielder> fielders);

    bool GetIsFielderInPlace(FielderType type) const;

    // Between fielders inside the circle, or for a lofted shot between those outside.
    std::span<const AngleData> GetOpenAngles(Defines::ShotType shot) const;

    // Whether the field leaves gaps worth aiming at. Otherwise a direction without a fielder does.
    bool GetIsWorthAiming(Defines::ShotType shot) const;

private:
    struct Ring
    {
        std::vector<AngleData> closed;  // in order
        std::vector<AngleData> open;
        int                    fielders = 0;
    };

    static void Close(Ring& ring, float angle, float halfWidth);
    static void Merge(std::vector<AngleData>& closed);
    static void FindOpen(Ring& ring, float narrowest);

    Ring                                                         m_Inner, m_Outer;
    int                                                          m_InnerOnLeft = 0, m_InnerOnRight = 0;
    std::bitset<static_cast<std::size_t>(FielderType::TotalPos)> m_Places;
};
