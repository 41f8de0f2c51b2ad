#pragma once

#include "engine/animation/Clip.h"
#include "engine/files/Bytes.h"

#include <optional>

// The content of a .clip file. Rotations keep a ten-thousandth of a radian, places a 65,000th of the way they cover.
Bytes WriteClip(const Clip& clip);

// None for a damaged file: whatever it holds, what is answered can be played.
[[nodiscard]] std::optional<Clip> ReadClip(BytesView bytes);
