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
    Handle<UiRect> goAnimationSource;  // where it was earned
    int            iRewardValue = 0;
};

// Rewards on their way to the player.
namespace UiAnimation
{
// One after the other, each to its RewardCounter, and nobody can press anything meanwhile. They only show what happened:
// the caller also fills the wallet.
void StartAnimationScoreValue(std::vector<SingleRewardAnimationDataHolder> rewards, std::function<void()> onCompleted = {});

// Lifts a card and puts it away, to where the player's cards are. It is gone afterwards.
void MoveCardAnimation(UiRect& card, Vector2 to);
}
