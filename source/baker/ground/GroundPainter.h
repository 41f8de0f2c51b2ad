#pragma once

#include "baker/ground/GroundPlan.h"
#include "baker/painting/Painting.h"

// The whole field from above, 200 m wide: colours that drift, dry strips beside the pitch, worn run-ups.
ImageData              PaintOutfield(const OutfieldPlan& plan);
inline constexpr float OutfieldMetres = 200;

ImageData PaintBlades();  // of grass: a tile 2 m wide, grey in the mean

// The surface that decides how the ball bounces.
struct PitchLook
{
    Color soil{ 0.80f, 0.715f, 0.53f, 1 };
    float grass = 0.3f, cracks = 0.5f, wear = 0.7f;
};
ImageData                PaintPitch(const PitchLook& look);  // alpha fades into the turf
inline constexpr Vector2 PitchMetres(3.66f, 24.4f);

// As the sky's dome is textured.
ImageData PaintSky(const SkyPlan& plan, bool isNight, Vector3 toSun);
ImageData PaintRainSky(const SkyPlan& plan, bool isNight);

// A piece of a slope with SeatsAcross by SeatRows seats, most of them taken: from above the cards of Crowd.h are too thin to fill it.
ImageData            PaintSeats(Paint seats, Paint odd);
inline constexpr int SeatsAcross = 16, SeatRows = 4;
ImageData            PaintFacade();
ImageData            PaintBoards();  // eight advertisements, one above the other
ImageData            PaintScreen();  // what the big screen shows before a match
inline constexpr int BoardCount = 8;
