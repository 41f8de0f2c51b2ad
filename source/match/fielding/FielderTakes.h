#pragma once

#include "core/defines/HandType.h"
#include "engine/Math.h"

#include <array>
#include <vector>

class GameDataReader;

// One way to take a ball, as its clip was measured.
struct FielderTake
{
    int      animation  = -1;  // a FielderAnimation, or the keeper's KeeperAnimation
    bool     isMirrored = false;
    HandType hand       = HandType::kBoth;  // of the mirrored one
    float    seconds    = 0;                // until the hands meet the ball
    Vector3  reach      = Zero;             // where they do: to his right, up, and ahead of where he begins
    bool     isSlide    = false;            // on his knees, and up again

    bool GetIsDive() const;  // he goes to ground for it
};

// Everything that fielders can do with a ball, by the height at which they meet it.
class FielderTakes
{
public:
    enum class Kind {
        Standing,  // he waits for it, on any side of him
        PickUp,    // the others are done on the run
        Catch,
        Chase  // it runs or flies away from him
    };

    // One cell of the catch grid (CatchGrid.h)
    struct Cell
    {
        bool isReached           = false;  // some clip takes the ball there
        bool isMissed            = false;  // by close fielders
        bool isMissedUnderHelmet = false;
    };

    FielderTakes() = default;
    static FielderTakes OfFielders(const GameDataReader& tables);
    static FielderTakes OfKeeper(const GameDataReader& tables);

    const std::vector<FielderTake>& Get(Kind kind, float height) const;
    Cell                            GetCell(int number) const;  // nothing is reached outside the grid

private:
    static constexpr float       BandHeight = 0.26125f;  // a row of the catch grids
    static constexpr std::size_t Bands      = 10;
    using Band                              = std::array<std::vector<FielderTake>, 4>;  // by kind

    std::array<Band, Bands> m_Bands;
    std::vector<Cell>       m_Cells;
};
