#pragma once

#include <functional>

class Component;
class UIGenericButton;
struct ItemAttributes;

// Shows the price on the button that unlocks an era or an innings.
void PaintUnlockButton(UIGenericButton& button, const ItemAttributes& condition, int videosWatched, int videosNeeded);

// The ways to pay for an unlock. `onOpened` is called after a successful one; if the player can't pay, the store opens.
struct UnlockWays
{
    std::function<bool()> forMoney;
    std::function<bool()> forVideo;  // counts one more watched video
};
void PayForUnlock(Component& owner, const ItemAttributes& condition, UnlockWays ways, std::function<void()> refresh);
