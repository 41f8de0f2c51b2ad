/*
 * Builds tweens whose callbacks write the local scale or position of a transform. The punch and
 * the shake remember the value found at their first call and add an offset that fades to zero. The
 * path is cut into short straight pieces beforehand and then looked up by distance, which is what
 * keeps its speed even.
 */
#include "engine/time/Movements.h"

#include "engine/scenes/GameObject.h"

#include <algorithm>
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/spline.hpp>

namespace
{
// The angle grows by Pi per swing, so a full movement there and back takes 0.2 s.
constexpr float SwingsPerSecond  = 10;  // in one direction
constexpr int   PiecesPerSection = 10;  // straight pieces per section of the way

class Way
{
public:
    explicit Way(std::vector<Vector3> places)
    {
        assert(!places.empty());
        m_Pieces = { { 0, places.front() } };
        for (std::size_t i = 0; i + 1 < places.size(); ++i)
            for (int piece = 1; piece <= PiecesPerSection; ++piece)
            {
                // A section needs a neighbour on both sides, so the first and last places stand in
                // for missing ones. With two places, the only section uses 0, 0, 1, 1.
                const Vector3 place =
                    glm::catmullRom(places[i > 0 ? i - 1 : 0], places[i], places[i + 1],
                                    places[std::min(i + 2, places.size() - 1)], static_cast<float>(piece) / PiecesPerSection);
                m_Pieces.push_back({ m_Pieces.back().distance + glm::distance(m_Pieces.back().end, place), place });
            }
    }

    Vector3 At(float part) const
    {
        const float distance = part * m_Pieces.back().distance;
        // Finds the first piece that ends at or after the distance. With ends at 0, 2 and 5, a
        // part of 0.7 gives 3.5, so the piece ending at 5 is chosen and mixed by (3.5 - 2) / (5 -
        // 2) = 0.5.
        const auto  next     = std::ranges::lower_bound(m_Pieces, distance, {}, &Piece::distance);
        // Parts below 0 or above 1, as from back and elastic curves, stay at the first or last
        // place.
        if (next == m_Pieces.begin() || next == m_Pieces.end())
            return next == m_Pieces.begin() ? next->end : m_Pieces.back().end;
        // This piece ends strictly before the distance, so the divisor below is above 0 even if
        // repeated places have made pieces without length.
        const Piece& last = *std::prev(next);
        return glm::mix(last.end, next->end, (distance - last.distance) / (next->distance - last.distance));
    }

private:
    struct Piece
    {
        float   distance = 0;  // from the start of the way to its end
        Vector3 end      = Zero;
    };
    std::vector<Piece> m_Pieces;
};

TweenOptions OfObject(Transform& transform, TweenOptions options)
{
    // Replaces a target that the caller has set.
    options.target = &transform.GetOwner();
    return options;
}

// The swings already have their own timing.
TweenOptions Evenly(TweenOptions options)
{
    options.ease = Ease::Linear;
    options.curve.clear();
    return options;
}
}

Tween PunchScale(Transform& transform, Vector3 kick, float seconds, TweenOptions options)
{
    const auto swing = [&transform, kick, seconds, size = Vector3(1)](double passed, bool isFirst) mutable {
        // Read at the first call and not when the tween is created, so the movement returns to the
        // size at its actual start.
        if (isFirst)
            size = transform.GetLocalScale();
        const float part = static_cast<float>(passed);
        // The factor 1 - part brings the size back exactly at part 1. With 0.3 s and part 0.5, the
        // sine is -1 and the size is off by minus half the kick.
        transform.SetLocalScale(size + kick * ((1 - part) * std::sin(part * seconds * SwingsPerSecond * Pi)));
    };
    return Tween(swing, seconds, Evenly(OfObject(transform, std::move(options))));
}

Tween ShakePlace(Transform& transform, float strength, float seconds, TweenOptions options)
{
    const auto tremble = [&transform, strength, seconds, place = Zero](double passed, bool isFirst) mutable {
        if (isFirst)
            place = transform.GetLocalPosition();
        const float part  = static_cast<float>(passed);
        const float swing = part * seconds * SwingsPerSecond * Pi;
        // The two directions have different frequencies, so the swings are irregular.
        transform.SetLocalPosition(place + Vector3(std::sin(swing), std::sin(swing * 1.37f), 0) * (strength * (1 - part)));
    };
    return Tween(tremble, seconds, Evenly(OfObject(transform, std::move(options))));
}

Tween MoveAlong(Transform& transform, std::vector<Vector3> places, float seconds, TweenOptions options)
{
    // The pieces are computed once, here; each call only searches them.
    const auto go = [&transform, way = Way(std::move(places))](double part, bool /*isFirst*/) {
        transform.SetLocalPosition(way.At(static_cast<float>(part)));
    };
    return Tween(go, seconds, OfObject(transform, std::move(options)));
}
