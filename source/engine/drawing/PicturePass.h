#pragma once

#include "engine/drawing/Geometry.h"

#include <string_view>

class Program;

// Draws a whole picture onto the current target, through a program that changes it. The program's fragment shader reads the
// sampler `picture` at `vTexture`, and writes `result`.
class PicturePass
{
public:
    static Program& GetProgram(std::string_view name, std::string_view text);

    void Draw(unsigned textureId);  // after selecting the program

private:
    Geometry m_Triangle;  // covers everything
};
