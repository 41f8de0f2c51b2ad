#pragma once

#include <functional>

class Component;
class UIGenericButton;
struct ItemAttributes;

// The button that opens an era or an innings for its price.
void PaintUnlockButton(UIGenericButton& button, const ItemAttributes& condition, int videosWatched, int videosNeeded);

// Pays in that way, and calls `onOpened` if it is open then. A shortage is explained by the store.
struct UnlockWays
{
    std::function<bool()> forMoney;
    std::function<bool()> forVideo;  // counts one more
};
void PayForUnlock(Component& owner, const ItemAttributes& condition, UnlockWays ways, std::function<void()> refresh);
