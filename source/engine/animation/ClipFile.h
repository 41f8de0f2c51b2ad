#pragma once

#include "engine/animation/Clip.h"
#include "engine/files/Bytes.h"

#include <optional>

// The content of a .clip file. Rotations are precise to a ten-thousandth of a radian, places to a 65,000th of their range.
Bytes WriteClip(const Clip& clip);

// None if the file is damaged. A clip that is returned can always be played.
[[nodiscard]] std::optional<Clip> ReadClip(BytesView bytes);
