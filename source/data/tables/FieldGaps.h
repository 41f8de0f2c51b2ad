#pragma once

#include "core/defines/FielderType.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <bitset>
#include <span>
#include <vector>

// Degrees from the striker's position: 0 is past the keeper, 90 square on the leg side, 180 past the bowler.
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

// The gaps in the field, at which the computer's batsmen aim. Call Update whenever the field or the striker changes; before
// that everything is closed.
class FieldGaps
{
public:
    void Update(Vector3 striker, Defines::BatsmanHand hand, std::span<const PlacedFielder> fielders);

    bool GetIsFielderInPlace(FielderType type) const;

    // Gaps between the fielders inside the circle; for lofted shots between those outside it.
    std::span<const AngleData> GetOpenAngles(Defines::ShotType shot) const;

    // Whether there are gaps to aim at. If not, the computer chooses a direction without a fielder.
    bool GetIsWorthAiming(Defines::ShotType shot) const;

private:
    struct Ring
    {
        std::vector<AngleData> closed;  // sorted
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
