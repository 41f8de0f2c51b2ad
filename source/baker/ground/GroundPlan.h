#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Math.h"

#include <string>
#include <vector>

// A cricket ground, as described in content/Grounds. Directions are degrees from the middle of the pitch: 0 is behind the
// striker, 90 to the right of a bowler who runs in.
enum class StandKind {
    Open,     // one tier under the sky, or under a roof
    Double,   // two tiers, boxes between them
    Terrace,  // a few rows in front of a building
    Bank,     // grass to sit on
    Nothing,
};
enum class RoofKind { None, Canvas, Cantilever, Vault, Tin };
enum class PavilionKind { Victorian, Timber, Brick, Domes, Glass, Gables, Cottages };
enum class HorizonKind { Trees, Hills, Mountains, Sea, City, Dunes };
enum class TreeKind { None, Round, Tall, Palm };
enum class MowingKind { Stripes, Checks, Rings };

struct StandPlan
{
    float     from = 0, to = 0;
    StandKind kind = StandKind::Open;
    RoofKind  roof = RoofKind::None;
    int       rows = 22;
};

struct PavilionPlan
{
    PavilionKind kind    = PavilionKind::Victorian;
    float        towards = 0;
    Color        walls{ 0.95f, 0.92f, 0.84f, 1 };
    Color        roof{ 0.70f, 0.30f, 0.20f, 1 };
};

struct OutfieldPlan
{
    Color      grass{ 0.32f, 0.49f, 0.17f, 1 };
    Color      dry{ 0.57f, 0.58f, 0.33f, 1 };
    float      dryness = 0.3f;
    MowingKind mowing  = MowingKind::Stripes;
};

struct SkyPlan
{
    Color       above{ 0.33f, 0.57f, 0.87f, 1 };
    Color       horizon{ 0.74f, 0.85f, 0.93f, 1 };
    Color       dusk{ 0.20f, 0.22f, 0.40f, 1 };  // the light above the horizon at night
    int         seed   = 0;                      // for the clouds
    float       clouds = 0.5f;                   // 0 none, 1 overcast
    HorizonKind kind   = HorizonKind::Trees;
};

struct GroundPlan
{
    std::string               name;
    StadiumTags               stadium = StadiumTags::KV_Stadium_Merrowind;
    std::string               pitch   = "Hard";  // a file of content/Pitches; a match can choose another one
    Color                     home{ 0.94f, 0.34f, 0.12f, 1 }, guests{ 0.35f, 0.20f, 0.72f, 1 };  // of flags and supporters
    Color                     seats{ 0.18f, 0.25f, 0.53f, 1 };
    Color                     walls{ 0.93f, 0.92f, 0.90f, 1 };
    Color                     roofs{ 0.97f, 0.96f, 0.93f, 1 };
    std::vector<StandPlan>    stands;
    std::vector<PavilionPlan> pavilions;
    std::vector<float>        screens{ -25, 155 };
    std::vector<float>        towers{ -38, -142, 142, 38 };
    TreeKind                  trees = TreeKind::None;
    OutfieldPlan              outfield;
    SkyPlan                   sky;
};

// Distances from the middle of the pitch, in metres. The first two also matter to the rules of play.
inline constexpr float RopeRadius   = 81.1f;
inline constexpr float BoardsRadius = 90;
inline constexpr float StandsRadius = 93.7f;
