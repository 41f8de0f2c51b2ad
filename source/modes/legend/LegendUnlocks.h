#pragma once

struct LegendaryUserProgressionData;

// Unlocks eras and innings for a number of videos, or for an amount from the wallet. True if it is unlocked now.
bool UnlockEraForMoney(int campaignId);
bool CountVideoForEra(int campaignId);
bool UnlockMatchForMoney(int campaignId, int matchId);
bool CountVideoForMatch(int campaignId, int matchId);

// The player's progress, with the present prices for all innings of this era that can be unlocked.
LegendaryUserProgressionData LoadPricedMatches(int campaignId);

// Gives the prize for an era whose last innings is won, at the first call. False if there is none, or if it was already given.
bool TakeEraPrize(int campaignId);
