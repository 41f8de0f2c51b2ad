#pragma once

#include "core/defines/ItemAttributes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Icon;
class Text;

// The tile of something that is given: its sign, how many, and what it is. The part RewardTile of UI/Rewards.
class UIRewardItem : public Component
{
    REFLECTED(UIRewardItem);

public:
    void Init(const ItemAttributes& item);
    void Init(const ItemAttributes& item, const std::string& note);  // in place of its name

    // Some of it flies to the counter of its currency, if one is in sight.
    void PlayAnimationEffects();

private:
    Handle<Icon>   icon;
    Handle<Text>   value;
    Handle<Text>   m_Note;
    ItemAttributes m_Item;
};
