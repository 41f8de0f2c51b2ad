#pragma once

#include "engine/drawing/Shader.h"

#include <string>

// The shader's text with the common parts: see Common.cpp.
std::string MakeVertexText(const Shader& shader, unsigned features);
std::string MakeFragmentText(const Shader& shader, unsigned features);

// For drawing only distances.
std::string MakeDepthVertexText(unsigned features);

// For flat shapes that are created anew in each frame: see SpriteVertex.
extern const std::string_view SpriteVertexText;

// How many bones a mesh can have.
inline constexpr std::size_t BoneLimit = 64;
