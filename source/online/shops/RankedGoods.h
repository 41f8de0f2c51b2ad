#pragma once

#include "online/ranked/RankedPlayerPicker.h"

// Cards and jerseys that the player was given before he had a team, or in the store, wait in his profile. Takes them over, and
// answers the cards.
RankedCards TakeParkedGoods();

// Pays for a pack and draws it. Empty, and nothing is taken, if the team's money doesn't cover it.
RankedCards BuyPack(RankedCardType pack, int mc, int mp);

// What everybody begins with
RankedCards TakeStarterPack();
