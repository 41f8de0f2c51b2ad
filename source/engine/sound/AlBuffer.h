#pragma once

#include <cstdint>
#include <span>

// Fills a buffer of OpenAL with samples of one or two channels.
void FillAlBuffer(unsigned int buffer, std::span<const std::int16_t> samples, int channels, int rate);
