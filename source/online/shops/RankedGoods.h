#pragma once

#include "online/ranked/RankedPlayerPicker.h"

struct RankedUserModel;

// How goods reach the ranked team. Whatever changes the model in one call of RankedDataUpdater::Change is one save.

// Gives these cards, and answers them.
RankedCards GiveCards(RankedUserModel& model, RankedCards cards);
// Draws a pack. Those that were paid for with real money hold what the team lacks, as far as there is enough of it.
RankedCards DrawPack(RankedCardType pack, bool mayBeOwned = true);
RankedCards DrawCards(const std::map<RankedCardType, int>& counts, bool mayBeOwned);

// What was bought for real money, or won before there was a team, waits in the player's profile. Takes it over, each thing once also
// if the game is killed meanwhile, and answers the cards.
RankedCards TakeParkedGoods();

// What everybody begins with
RankedCards TakeStarterPack();

// Cards of which the team has more than one, as often as it has too many.
RankedCards GetDuplicates();
