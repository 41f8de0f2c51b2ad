#pragma once

#include "core/defines/ManagerTypes.h"

class GameManager;

QualityLevel GetRecommendedQualityLevel();  // for this device
QualityLevel GetQualityLevel();             // chosen by the player, or else the recommended one

// Applies the graphics quality that the player has chosen, or else the recommended one: how the scene is drawn, and which
// variants of stadiums and textures are loaded. Don't call it during a match.
void ApplyQualityLevel(GameManager& game);
