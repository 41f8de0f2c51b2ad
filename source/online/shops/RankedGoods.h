#pragma once

#include "online/ranked/RankedPlayerPicker.h"

struct RankedUserModel;

// Gives bought and won items to the ranked team. Everything that changes in one call of RankedDataUpdater::Change is saved
// together.

// Adds these cards to the team, and returns them.
RankedCards GiveCards(RankedUserModel& model, RankedCards cards);
// Draws the cards of a pack. If `mayBeOwned` is false, as for packs that cost real money, it prefers cards that the team
// doesn't have.
RankedCards DrawPack(RankedCardType pack, bool mayBeOwned = true);
// Always prefers cards that the team doesn't have.
RankedCards DrawCards(const std::map<RankedCardType, int>& counts);

// Items that were bought for real money, or won before there was a team, wait in the player's profile. This gives them to the
// team, each only once even if the game is killed meanwhile, and returns the cards.
RankedCards TakeParkedGoods();

// How much MC or MP a product brings. The store's table tells, because the server may replace it.
int GetMoneyIn(const std::string& productID);

// The first cards of every team
RankedCards TakeStarterPack();

// The surplus copies of cards that the team has more than once.
RankedCards GetDuplicates();
