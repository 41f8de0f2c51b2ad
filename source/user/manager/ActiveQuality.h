#pragma once

#include "core/defines/ManagerTypes.h"

class GameManager;

QualityLevel GetRecommendedQualityLevel();  // for this device
QualityLevel GetQualityLevel();             // the player's choice, or else the recommended one

// Puts the graphics quality that the player has chosen, or else the device's own, into force: how the scene is drawn, and which
// variants of grounds and textures are loaded. Not during a match.
void ApplyQualityLevel(GameManager& game);
