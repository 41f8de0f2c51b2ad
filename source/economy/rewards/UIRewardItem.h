#pragma once

#include "core/defines/ItemAttributes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Icon;
class Text;

// The tile of one reward: icon, amount and name. The part RewardTile of UI/Rewards.
class UIRewardItem : public Component
{
    REFLECTED(UIRewardItem);

public:
    void Init(const ItemAttributes& item);
    void Init(const ItemAttributes& item, const std::string& note);  // `note` replaces the name

    void Pop();  // the amount, when a choice has changed it

    // Some icons fly to the currency's counter, if that is visible.
    void PlayAnimationEffects();

private:
    Handle<Icon>   icon;
    Handle<Text>   value;
    Handle<Text>   m_Note;
    ItemAttributes m_Item;
};
