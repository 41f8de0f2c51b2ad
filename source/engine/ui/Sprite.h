#pragma once

#include "engine/Math.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Resources;
class Texture;

// A picture for canvases, or a part of one.
struct Sprite
{
    std::string              name;
    std::shared_ptr<Texture> texture;
    Rectangle                part{ 0, 0, 1, 1 };    // of the texture
    Vector4                  border{ 0, 0, 0, 0 };  // left, top, right and bottom, in pixels: these parts aren't stretched

    Vector2 GetSize() const;  // in pixels
};

// Load<Sprite>("UI/Bat") is content/UI/Bat.png. A file Bat.sheet.json beside it may give a border, and names to parts:
//     { "border": [12, 12, 12, 12], "parts": { "Left": [0, 0, 32, 64], "Right": [32, 0, 32, 64] } }
void RegisterSprites(Resources& resources);

// All parts of a sheet, sorted by name.
std::vector<std::shared_ptr<Sprite>> LoadSpriteSheet(std::string_view path);
