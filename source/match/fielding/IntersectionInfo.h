#pragma once

// Where somebody meets a ball that was hit, and what he does there.
struct IntersectionInfo
{
    int   index                    = 0;      // of the point of its path; 0: nowhere
    int   gridCellIndex            = -1;     // of his catch grid, if he waits for it where he stands
    float timeDiff                 = 0;      // seconds that he is late; negative: early
    bool  isIntersectionAtBoundary = false;  // he chases it there, and it gets there first
    int   priority                 = 0;      // 0: he takes the ball; the others back him up
};
