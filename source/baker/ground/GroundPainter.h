#pragma once

#include "baker/ground/GroundPlan.h"
#include "baker/painting/Painting.h"

// The field from above, 200 m wide, with changing colours, dry strips beside the pitch, and worn run-ups.
ImageData              PaintOutfield(const OutfieldPlan& plan);
inline constexpr float OutfieldMetres = 200;

ImageData PaintBlades();  // grass: a tile 2 m wide, whose average is grey

// The look of a pitch. Its surface decides how the ball bounces.
struct PitchLook
{
    Color soil{ 0.80f, 0.715f, 0.53f, 1 };
    float grass = 0.3f, cracks = 0.5f, wear = 0.7f;
};
ImageData                PaintPitch(const PitchLook& look);  // alpha fades into the turf
inline constexpr Vector2 PitchMetres(3.66f, 24.4f);

// In the layout of the sky's dome.
ImageData PaintSky(const SkyPlan& plan, bool isNight, Vector3 toSun);
ImageData PaintRainSky(const SkyPlan& plan, bool isNight);

// A part of a slope with SeatsAcross by SeatRows seats, most of them taken. Used from above, where the cards of Crowd.h are too
// thin.
ImageData            PaintSeats(Paint seats, Paint odd);
inline constexpr int SeatsAcross = 16, SeatRows = 4;
ImageData            PaintFacade();
ImageData            PaintBoards();  // eight advertisements, stacked
ImageData            PaintScreen();  // the big screen's picture before a match
inline constexpr int BoardCount = 8;
