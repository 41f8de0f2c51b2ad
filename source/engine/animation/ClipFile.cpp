/*
 * Converts clips to a compact binary form and back. WriteClip and ReadClip go through the same
 * sequence of fields, and the format has no field names, so a change to one side needs the same
 * change on the other. Rotations and vectors are both packed into three 16-bit numbers: rotations
 * by leaving out their largest component, vectors as a position between the least and the most of
 * their list. Reading stops at the first failure and then returns no clip at all.
 */
#include "engine/animation/ClipFile.h"

#include "engine/files/ByteStream.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr std::array<char, 8> Mark{ 'C', 'L', 'I', 'P', '0', '0', '0', '1' };

using PackedKey               = std::array<std::uint16_t, 3>;
constexpr float LargestPacked = 65535;

// Three of a rotation's four numbers are enough: the largest can be computed from the others, which are never larger than this.
constexpr float LargestOfThree        = 0.70710678f;
// 15 bits, which leaves the top bit of each number free for Pack's index.
constexpr float LargestPackedRotation = 32767;

constexpr float MostKeys = 1e7f;  // more can't be counted exactly in a float

enum class ArgumentKind : std::uint8_t { None, Int, Float, Text };

// Drops the component with the largest magnitude and stores the other three in cyclic order after
// it: if 2 is missing, the key holds 3, 0 and 1. Unpack relies on the same order.
PackedKey Pack(Quaternion rotation)
{
    const Quaternion unit = glm::normalize(rotation);
    int              most = 0;
    for (int i = 1; i < 4; ++i)
        if (std::abs(unit[i]) > std::abs(unit[most]))
            most = i;

    PackedKey   key{};
    // A rotation and its negative are the same, so the signs are chosen to make the missing
    // component positive. Unpack can then take the positive root.
    const float sign = unit[most] < 0 ? -1.0f : 1.0f;
    for (std::size_t i = 0; i < key.size(); ++i)
    {
        const float part = unit[(most + 1 + static_cast<int>(i)) % 4] * sign / LargestOfThree;
        // Maps -1..1 to 0..32767. A component of 0 becomes 16383.5, rounded to 16384, and comes
        // back as about 0.00002.
        key[i]           = static_cast<std::uint16_t>(std::lround((Clamp01(part * 0.5f + 0.5f)) * LargestPackedRotation));
    }
    // The two highest free bits say which number is missing.
    key[0] |= static_cast<std::uint16_t>((most & 1) << 15);
    // The low bit of the index is in key[0], the high bit here. For index 2, only key[1] has its
    // top bit set.
    key[1] |= static_cast<std::uint16_t>((most >> 1) << 15);
    return key;
}

Quaternion Unpack(const PackedKey& key)
{
    const int  most = key[0] >> 15 | key[1] >> 15 << 1;
    Quaternion rotation;
    float      squares = 0;
    for (std::size_t i = 0; i < key.size(); ++i)
    {
        const float part = (static_cast<float>(key[i] & 0x7fff) / LargestPackedRotation * 2 - 1) * LargestOfThree;
        rotation[(most + 1 + static_cast<int>(i)) % 4] = part;
        squares += part * part;
    }
    // The components of a unit rotation have squares that sum to 1. Rounding or a damaged key can
    // push the sum of three above that, up to 1.5, and the root of a negative number would be NaN.
    rotation[most] = std::sqrt(std::max(1 - squares, 0.0f));
    return glm::normalize(rotation);
}

// Constant values only need one key.
void WriteKeys(ByteWriter& writer, std::vector<PackedKey> keys)
{
    // Looks for two neighbours that differ. The packed keys are compared, so rotations that differ
    // by less than a packing step count as constant too. An empty list stays empty, which means
    // that the model keeps its own values.
    if (std::ranges::adjacent_find(keys, std::not_equal_to<>()) == keys.end())
        keys.resize(std::min<std::size_t>(keys.size(), 1));
    writer.WriteList(std::span<const PackedKey>(keys));
}

void WriteRotations(ByteWriter& writer, const std::vector<Quaternion>& rotations)
{
    std::vector<PackedKey> keys(rotations.size());
    std::ranges::transform(rotations, keys.begin(), &Pack);
    WriteKeys(writer, std::move(keys));
}

void WriteVectors(ByteWriter& writer, const std::vector<Vector3>& vectors)
{
    // Starting from the first vector rather than from zero keeps the range tight: a bone that
    // moves between 2 and 4 uses all 65,536 steps for those two units.
    Vector3 least = vectors.empty() ? Zero : vectors.front();
    Vector3 most  = least;
    for (const Vector3& vector : vectors)
    {
        least = glm::min(least, vector);
        most  = glm::max(most, vector);
    }

    std::vector<PackedKey> keys(vectors.size());
    for (std::size_t i = 0; i < keys.size(); ++i)
        for (int axis = 0; axis < 3; ++axis)
        {
            const float width                       = most[axis] - least[axis];
            // An axis that doesn't move has no width to divide by; its key is 0, which reads back
            // as exactly its least value. Between 2 and 4, a value of 3 gives 0.5 and is stored as
            // 32768.
            const float part                        = width > 0 ? (vectors[i][axis] - least[axis]) / width : 0;
            keys[i][static_cast<std::size_t>(axis)] = static_cast<std::uint16_t>(std::lround(part * LargestPacked));
        }
    writer.Write(least);
    writer.Write(most);
    WriteKeys(writer, std::move(keys));
}

void WriteArgument(ByteWriter& writer, const MessageArgument& argument)
{
    if (const int* number = std::get_if<int>(&argument))
    {
        // The kind comes before the value, because ReadEvent needs it to know what to read next.
        writer.Write(ArgumentKind::Int);
        writer.Write(*number);
    }
    else if (const float* real = std::get_if<float>(&argument))
    {
        writer.Write(ArgumentKind::Float);
        writer.Write(*real);
    }
    else if (const std::string* text = std::get_if<std::string>(&argument))
    {
        writer.Write(ArgumentKind::Text);
        writer.WriteList(std::span<const char>(*text));
    }
    else
        writer.Write(ArgumentKind::None);
}

bool ReadRotations(ByteReader& reader, std::vector<Quaternion>& rotations)
{
    std::vector<PackedKey> keys;
    if (!reader.ReadList(keys))
        return false;
    rotations.resize(keys.size());
    std::ranges::transform(keys, rotations.begin(), &Unpack);
    return true;
}

bool ReadVectors(ByteReader& reader, std::vector<Vector3>& vectors)
{
    Vector3                least, most;
    std::vector<PackedKey> keys;
    // Testing the difference covers `most` as well: it isn't finite if `most` is infinite or NaN,
    // nor if two finite ends are so far apart that their distance overflows.
    if (!reader.Read(least) || !reader.Read(most) || !reader.ReadList(keys) || !GetIsFinite(least) ||
        !GetIsFinite(most - least))
        return false;
    vectors.resize(keys.size());
    std::ranges::transform(keys, vectors.begin(), [&](const PackedKey& key) {
        return least + (most - least) * Vector3(key[0], key[1], key[2]) / LargestPacked;
    });
    return true;
}

bool ReadTrack(ByteReader& reader, ClipTrack& track)
{
    return reader.ReadList(track.path) && ReadVectors(reader, track.positions) && ReadRotations(reader, track.rotations) &&
           ReadVectors(reader, track.scales);
}

bool ReadCurve(ByteReader& reader, ClipCurve& curve)
{
    // A curve must have a value, unlike the lists of a track, where empty has a meaning. A single
    // curve without any makes ReadClip refuse the file.
    return reader.ReadList(curve.path) && reader.ReadList(curve.method) && reader.ReadList(curve.values) &&
           !curve.values.empty();
}

template <class T>
bool ReadArgument(ByteReader& reader, MessageArgument& argument)
{
    T value{};
    if constexpr (std::is_same_v<T, std::string>)
    {
        if (!reader.ReadList(value))
            return false;
    }
    else if (!reader.Read(value))
        return false;
    // Assigned only after a successful read, so a failure leaves the argument as it was.
    argument = std::move(value);
    return true;
}

bool ReadEvent(ByteReader& reader, ClipEvent& event)
{
    ArgumentKind kind{};
    // A time that is NaN would have no place in the order by which ReadClip sorts the events.
    if (!reader.Read(event.seconds) || !std::isfinite(event.seconds) || !reader.ReadList(event.method) || !reader.Read(kind))
        return false;
    switch (kind)
    {
    case ArgumentKind::None: return true;
    case ArgumentKind::Int: return ReadArgument<int>(reader, event.argument);
    case ArgumentKind::Float: return ReadArgument<float>(reader, event.argument);
    case ArgumentKind::Text: return ReadArgument<std::string>(reader, event.argument);
    }
    // Reached if the byte in the file is none of the known kinds.
    return false;
}

template <class T>
bool ReadEach(ByteReader& reader, std::vector<T>& list, bool (*read)(ByteReader&, T&))
{
    // The list grows by one element at a time instead of being sized by the count, so a huge count
    // in a damaged file fails when the bytes run out, not by a huge allocation.
    std::uint32_t count = 0;
    if (!reader.Read(count))
        return false;
    for (std::uint32_t i = 0; i < count; ++i)
        if (!read(reader, list.emplace_back()))
            return false;
    return true;
}
}

Bytes WriteClip(const Clip& clip)
{
    ByteWriter writer;
    writer.Write(Mark);
    writer.WriteList(std::span<const char>(clip.name));
    writer.Write(clip.seconds);
    writer.Write(clip.secondsPerKey);
    writer.Write(clip.isLooping);

    // These elements vary in size, so they are written as a count and then one by one, as ReadEach
    // expects.
    writer.Write(static_cast<std::uint32_t>(clip.tracks.size()));
    for (const ClipTrack& track : clip.tracks)
    {
        writer.WriteList(std::span<const char>(track.path));
        WriteVectors(writer, track.positions);
        WriteRotations(writer, track.rotations);
        WriteVectors(writer, track.scales);
    }
    writer.Write(static_cast<std::uint32_t>(clip.curves.size()));
    for (const ClipCurve& curve : clip.curves)
    {
        writer.WriteList(std::span<const char>(curve.path));
        writer.WriteList(std::span<const char>(curve.method));
        writer.WriteList(std::span<const float>(curve.values));
    }
    writer.Write(static_cast<std::uint32_t>(clip.events.size()));
    for (const ClipEvent& event : clip.events)
    {
        writer.Write(event.seconds);
        writer.WriteList(std::span<const char>(event.method));
        WriteArgument(writer, event.argument);
    }
    return writer.Take();
}

std::optional<Clip> ReadClip(BytesView bytes)
{
    ByteReader          reader(bytes);
    std::array<char, 8> mark{};
    std::uint8_t        isLooping = 0;  // not bool, because a damaged byte may have another value
    Clip                clip;
    if (!reader.Read(mark) || mark != Mark || !reader.ReadList(clip.name) || !reader.Read(clip.seconds) ||
        !reader.Read(clip.secondsPerKey) || !reader.Read(isLooping) || !ReadEach(reader, clip.tracks, &ReadTrack) ||
        !ReadEach(reader, clip.curves, &ReadCurve) || !ReadEach(reader, clip.events, &ReadEvent))
        return std::nullopt;
    // The tests for finite numbers are needed because every comparison with NaN is false and would
    // let it pass. The interval must be above 0 before it divides. At 30 keys per second, the
    // limit allows about 333,333 seconds.
    if (!std::isfinite(clip.seconds) || clip.seconds < 0 || !std::isfinite(clip.secondsPerKey) || clip.secondsPerKey <= 0 ||
        clip.seconds / clip.secondsPerKey > MostKeys)
        return std::nullopt;

    clip.isLooping = isLooping != 0;
    // Stable, so that events at the same time keep their order from the file.
    std::ranges::stable_sort(clip.events, {}, &ClipEvent::seconds);
    return clip;
}
