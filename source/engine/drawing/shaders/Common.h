#pragma once

#include "engine/drawing/Shader.h"

#include <string>

// The text around every shader's own: see Common.cpp.
std::string MakeVertexText(const Shader& shader, unsigned features);
std::string MakeFragmentText(const Shader& shader, unsigned features);

// Only how far away the surface is.
std::string MakeDepthVertexText(unsigned features);

// For flat shapes that the processor makes anew each frame: see SpriteVertex.
extern const std::string_view SpriteVertexText;

// How many bones a mesh can have.
inline constexpr std::size_t BoneLimit = 64;
