#pragma once

#include "data/tables/ShowAssets.h"
#include "match/gameplay/Stretch.h"

class GamePlayController;

// A currency or a video. Without a row in the table, a video.
ItemAttributes GetAutoplayCondition(AutoplayEnum option);

// Charges a currency price and simulates. False, and nothing changes, if the wallet can't pay or the match isn't in play.
[[nodiscard]] bool BuyAutoPlay(GamePlayController& play, const ItemAttributes& price, SimulationType type);
