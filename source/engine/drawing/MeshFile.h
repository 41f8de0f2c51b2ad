#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/files/Bytes.h"

#include <optional>

// The content of a .mesh file.
Bytes WriteMesh(const MeshData& mesh);

// None for a damaged file: whatever it holds, what is answered can be drawn.
[[nodiscard]] std::optional<MeshData> ReadMesh(BytesView bytes);
