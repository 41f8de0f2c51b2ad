#pragma once

#include "core/defines/HandType.h"
#include "engine/Math.h"

#include <array>
#include <vector>

class GameDataReader;

// One way to take the ball, as measured from its clip.
struct FielderTake
{
    int      animation  = -1;  // a FielderAnimation, or the keeper's KeeperAnimation
    bool     isMirrored = false;
    HandType hand       = HandType::kBoth;  // the other hand if the clip is mirrored
    float    seconds    = 0;                // until the hands meet the ball
    Vector3  reach      = Zero;             // of the hands then: metres to the right, up, and ahead of the start
    bool     isSlide    = false;            // on the knees, and up again

    bool GetIsDive() const;  // ends on the ground
};

// All takes of a role, sorted by the height at which the ball is met.
class FielderTakes
{
public:
    enum class Kind {
        Standing,  // the fielder waits for the ball, on any side of him
        PickUp,    // this and the next ones are done on the run
        Catch,
        Chase  // the ball goes away from the fielder
    };

    // One cell of the catch grid (CatchGrid.h)
    struct Cell
    {
        bool isReached           = false;  // there is a clip that takes the ball there
        bool isMissed            = false;  // close fielders miss the ball there
        bool isMissedUnderHelmet = false;
    };

    FielderTakes() = default;
    static FielderTakes OfFielders(const GameDataReader& tables);
    static FielderTakes OfKeeper(const GameDataReader& tables);

    const std::vector<FielderTake>& Get(Kind kind, float height) const;
    Cell                            GetCell(int number) const;  // outside the grid nothing is reached

private:
    static constexpr float       BandHeight = 0.26125f;  // a row of the catch grids
    static constexpr std::size_t Bands      = 10;
    using Band                              = std::array<std::vector<FielderTake>, 4>;  // by kind

    std::array<Band, Bands> m_Bands;
    std::vector<Cell>       m_Cells;
};
