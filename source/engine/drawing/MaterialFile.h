#pragma once

#include "engine/Math.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Material;

// A .material file is this as JSON:
//
//     { "shader": "Turf",
//       "textures": { "_BaseMap": { "file": "Textures/Outfield", "scale": [4, 4], "isRepeating": true } },
//       "colors": { "_BaseColor": "#2EB872" }, "numbers": { "_Glossiness": 0.3 } }
struct MaterialTexture
{
    std::string file;  // as for Resources::Load
    Vector2     scale{ 1, 1 };
    Vector2     offset{ 0, 0 };
    bool        isRepeating = false;
};

struct MaterialFile
{
    std::string                            shader = "Lit";
    std::map<std::string, MaterialTexture> textures;
    std::map<std::string, Color>           colors;
    std::map<std::string, float>           numbers;
    std::map<std::string, Vector4>         vectors;
    std::vector<std::string>               keywords;
    std::optional<int>                     queue;
};

// Loads the textures too; a missing one is reported and left out.
std::shared_ptr<Material> MakeMaterial(const MaterialFile& file, std::string_view name);
