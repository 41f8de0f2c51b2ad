#pragma once

struct LegendaryUserProgressionData;

// Eras and innings that open for a price: so many videos, or an amount from the wallet. True if it is open now.
bool UnlockEraForMoney(int campaignId);
bool CountVideoForEra(int campaignId);
bool UnlockMatchForMoney(int campaignId, int matchId);
bool CountVideoForMatch(int campaignId, int matchId);

// The player's progress, after the innings of this era that can be unlocked have got the prices of the table.
LegendaryUserProgressionData LoadPricedMatches(int campaignId);

// An era whose last innings is won has a prize, which is given at the first call. False if there is none, or it was given.
bool TakeEraPrize(int campaignId);
