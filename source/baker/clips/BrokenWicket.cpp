/*
 * Simulates the loose pieces of a wicket in small time steps and records their paths as clips. For
 * each break, BakeWickets picks the pieces that fly, Throw gives a piece its starting speeds and
 * samples it once per key, and Move advances it between two keys. Pieces are passed by value, so
 * each break starts from the same standing wicket, and no piece knows about the others or collides
 * with them.
 */
#include "baker/Recipe.h"
#include "engine/animation/ClipFile.h"

#include <algorithm>
#include <array>
#include <cmath>

// Clips of flying stumps and bails. The ball moves forward.
namespace
{
constexpr float HalfStump = 0.355f, BetweenStumps = 0.0953f, BailHeight = 0.7175f;
constexpr float Thickness = 0.02f;
constexpr float Gravity   = 9.81f;

// How the ball breaks a wicket.
struct Break
{
    const char* name    = "";
    const char* stump   = "";  // that is hit, from the bowler's view; the model's name is from the batsman's
    float       forward = 0;   // metres per second
};
constexpr std::array Breaks{
    Break{ "Bowled_LeftStump_Pacer", "Right", 4.5f },        Break{ "Bowled_MiddleStump_Pacer", "Middle", 5 },
    Break{ "Bowled_RightStump_Pacer", "Left", 4.5f },        Break{ "Bowled_LeftStump_Spinner_MF_M", "Right", 1.6f },
    Break{ "Bowled_RightStump_Spinner_MF_M", "Left", 1.6f }, Break{ "Stumping", "", 0.5f },
};

// A stump or a bail, which turns around its middle.
struct Piece
{
    const char* name       = "";
    Vector3     place      = Zero;
    float       halfHeight = 0;
    Quaternion  turn       = NoRotation;
    Vector3     velocity   = Zero;
    Vector3     spin       = Zero;
};
const std::array Wicket{
    Piece{ "Left", { -BetweenStumps, HalfStump, 0 }, HalfStump }, Piece{ "Middle", { 0, HalfStump, 0 }, HalfStump },
    Piece{ "Right", { BetweenStumps, HalfStump, 0 }, HalfStump }, Piece{ "LeftBail", { -BetweenStumps / 2, BailHeight, 0 } },
    Piece{ "RightBail", { BetweenStumps / 2, BailHeight, 0 } },
};

void Move(Piece& piece, float seconds)
{
    constexpr float Kept = 0.6f, Bounce = 0.3f;

    // The speed changes before the place, so this step already moves with the new speed.
    piece.velocity.y -= Gravity * seconds;
    piece.place += piece.velocity * seconds;
    // A piece that hardly spins is skipped, because its axis comes from a division by the speed.
    // The new rotation is multiplied from the left, so it turns around a fixed axis of the world.
    if (const float speed = glm::length(piece.spin); speed > 1e-4f)
        piece.turn = glm::angleAxis(speed * seconds, piece.spin / speed) * piece.turn;

    // When one end touches the ground, it slides until the whole piece lies there.
    const Vector3 along = piece.turn * (piece.halfHeight > 0 ? Up : Right), flat(along.x, 0, along.z);
    // The largest vertical part that the piece's direction may have at this height. A stump whose
    // middle is 0.1875 m high gets (0.1875 - 0.02) / 0.355 = 0.47, so it may rise about 28 degrees
    // from the ground. Bails have no half height, so half the gap between stumps stands in for it.
    const float   room  = Clamp01((piece.place.y - Thickness) / std::max(piece.halfHeight, BetweenStumps / 2));
    // The new direction keeps its heading and the end that is up. An exactly vertical piece has no
    // heading to fall to and stays as it is.
    if (std::abs(along.y) > room && flat != Zero)
        piece.turn = Quaternion(along, glm::normalize(flat) * std::sqrt(1 - room * room) + Up * std::copysign(room, along.y)) *
                     piece.turn;
    if (piece.place.y >= Thickness)
        return;
    piece.place.y = Thickness;
    piece.velocity *= Vector3(Kept, -Bounce, Kept);
    piece.spin *= Kept;
}

ClipTrack Throw(Piece piece, float forward, const Clip& clip)
{
    constexpr int StepsPerKey = 2;

    const float aside  = piece.place.x;
    const bool  isBail = piece.halfHeight == 0;
    piece.velocity     = isBail ? Vector3(aside * 18, 2.2f + forward * 0.3f, forward * 0.6f)
                                : Vector3(aside * 6, forward * 0.7f, forward * 0.7f);
    piece.spin         = isBail ? Vector3(9, 5, aside * 200) : Vector3(forward * 3, 0, -aside * 10);

    ClipTrack track{ .path = piece.name };
    for (long key = 0; key <= std::lround(clip.seconds / clip.secondsPerKey); ++key)
    {
        // The track stores a stump's lower end, although the simulation turns it around its
        // middle. The first key is stored before any movement.
        track.positions.push_back(piece.place - piece.turn * Up * piece.halfHeight);
        track.rotations.push_back(glm::normalize(piece.turn));
        for (int step = 0; step < StepsPerKey; ++step)
            Move(piece, clip.secondsPerKey / StepsPerKey);
    }
    return track;
}

void BakeWickets(Baking& baking)
{
    baking.Write("Clips/Stumps/Idle.clip", WriteClip({ .name = "Idle", .seconds = 1 }));
    for (const Break& broken : Breaks)
    {
        Clip clip{ .name = broken.name, .seconds = 2.5f, .secondsPerKey = 1.0f / 60 };
        for (const Piece& piece : Wicket)
            if (piece.halfHeight == 0 || std::string_view(piece.name) == broken.stump)
                clip.tracks.push_back(Throw(piece, broken.forward, clip));
        baking.Write("Clips/Stumps/" + clip.name + ".clip", WriteClip(clip));
    }
}

const Recipe s_Wickets({ .names = { "BrokenWickets" }, .bake = &BakeWickets });
}
