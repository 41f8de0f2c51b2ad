#pragma once

#include "core/defines/Wallet.h"
#include "engine/Handle.h"
#include "engine/Math.h"

#include <functional>
#include <vector>

class UiRect;

struct SingleRewardAnimationDataHolder
{
    Wallet         eRewardType = Wallet::Coins;
    Handle<UiRect> goAnimationSource;  // the place where it was earned
    int            iRewardValue = 0;
};

// Animations for rewards.
namespace UiAnimation
{
// Sends the rewards one after the other to their RewardCounters, and blocks all controls meanwhile. This is only an animation:
// the caller must also change the wallet.
void StartAnimationScoreValue(std::vector<SingleRewardAnimationDataHolder> rewards, std::function<void()> onCompleted = {});

// Moves a card to the place where the player's cards are. It is destroyed afterwards.
void MoveCardAnimation(UiRect& card, Vector2 to);
}
