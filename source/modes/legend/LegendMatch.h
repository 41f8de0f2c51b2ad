#pragma once

// Begins one of the legend's innings, from its scenario or where it was left, and leaves for the match scene. Cards, the result
// and the pause screen all come through here; none of them has to outlive its scene for it.
enum class LegendStart { Anew, GoOn };
void PlayLegendMatch(int campaignId, int matchId, LegendStart how);
