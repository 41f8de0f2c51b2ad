#pragma once

#include "engine/drawing/Geometry.h"

#include <string_view>

class Program;

// Draws a whole picture over the current target, through a program that changes it on the way. The program's text reads the
// sampler `picture` at `vTexture`, and writes `result`.
class PicturePass
{
public:
    static Program& GetProgram(std::string_view name, std::string_view text);

    void Draw(unsigned textureId);  // with the program in use

private:
    Geometry m_Triangle;  // covers everything
};
