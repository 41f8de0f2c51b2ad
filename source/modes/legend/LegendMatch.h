#pragma once

// Begins one of the legend's innings, from its scenario or from the save, and loads the match scene. The cards, the result
// screen and the pause screen all use this function, so none of them has to outlive its scene.
enum class LegendStart { Anew, GoOn };
void PlayLegendMatch(int campaignId, int matchId, LegendStart how);
