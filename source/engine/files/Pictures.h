#pragma once

#include "engine/drawing/ImageData.h"
#include "engine/files/Bytes.h"

#include <optional>

// Reads PNG and JPEG. None, with a message in the log, if the bytes are damaged, incomplete or describe a picture that is too
// large.
[[nodiscard]] std::optional<ImageData> ReadPicture(BytesView bytes);

Bytes WritePng(const ImageData& image);
Bytes WriteJpeg(const ImageData& image, int qualityPercent = 90);  // transparency is lost
