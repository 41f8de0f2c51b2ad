#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

// The suits of presenters, officials and team owners, from content/Cast/Suits. Painted for Body::SculptSuit.
struct Suit
{
    Color cloth{ 0.10f, 0.13f, 0.22f, 1 };  // jacket and trousers
    Color shirt{ 0.92f, 0.92f, 0.93f, 1 };
    Color tie{ 0.6f, 0.1f, 0.12f, 1 };  // also for the handkerchief
    Color shoes{ 0.09f, 0.08f, 0.08f, 1 };
    bool  hasTie = true;
};

ImageData PaintSuit(const Suit& suit);
