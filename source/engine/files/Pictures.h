#pragma once

#include "engine/drawing/ImageData.h"
#include "engine/files/Bytes.h"

#include <optional>

// PNG or JPEG, whichever the bytes are. None, with a message in the log, if they are damaged, cut short, or claim a
// picture larger than any we use.
[[nodiscard]] std::optional<ImageData> ReadPicture(BytesView bytes);

Bytes WritePng(const ImageData& image);
Bytes WriteJpeg(const ImageData& image, int qualityPercent = 90);  // transparency is lost
