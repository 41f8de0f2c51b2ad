#pragma once

#include "data/tables/ShowAssets.h"
#include "match/gameplay/Stretch.h"

class GamePlayController;

enum class RevivePayment { Video, Gems };  // for Video, the player must have watched it to its end

// Charges, and has the ball bowled again. False, and nothing changes, without an offer or without enough gems.
[[nodiscard]] bool BuyRevive(GamePlayController& play, RevivePayment payment);

// The price of an auto-play option: a currency or a video. A video if the table has no row for it.
ItemAttributes GetAutoplayCondition(AutoplayEnum option);

// Charges a currency price and simulates. False, and nothing changes, if the wallet can't pay or the match isn't in play.
[[nodiscard]] bool BuyAutoPlay(GamePlayController& play, const ItemAttributes& price, SimulationType type);
