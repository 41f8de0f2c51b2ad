#pragma once

#include "engine/Math.h"

#include <memory>
#include <string>

class Texture;

// A picture, or a part of one, for canvases.
struct Sprite
{
    std::string                    name;
    std::shared_ptr<const Texture> texture;
    Rectangle                      part{ 0, 0, 1, 1 };  // of the texture
    Vector4 border{ 0, 0, 0, 0 };                       // left, top, right, bottom, in its pixels: corners that keep their size

    Vector2 GetSize() const;  // in pixels
};
using SpritePointer = std::shared_ptr<const Sprite>;
