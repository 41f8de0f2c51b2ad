#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/files/Bytes.h"

#include <optional>

// The content of a .mesh file.
Bytes WriteMesh(const MeshData& mesh);

// None if the file is damaged. A mesh that is returned can always be drawn.
[[nodiscard]] std::optional<MeshData> ReadMesh(BytesView bytes);
