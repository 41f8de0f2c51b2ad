#include "online/buffs/BuffLooks.h"

std::string_view GetBuffTitle(MultiplayerBuffItemID buff)
{
    switch (buff)
    {
    case MultiplayerBuffItemID::Bouncer_Ball: return "Bouncer Ball";
    case MultiplayerBuffItemID::FullToss_Ball: return "FullToss Ball";
    default: return "Yorker Ball";
    }
}

std::string_view GetBuffIcon(MultiplayerBuffItemID buff)
{
    switch (buff)
    {
    case MultiplayerBuffItemID::Yorker_Ball: return "buffYorker";
    case MultiplayerBuffItemID::Bouncer_Ball: return "buffBouncer";
    case MultiplayerBuffItemID::FullToss_Ball: return "buffFullToss";
    case MultiplayerBuffItemID::None: break;
    }
    return "plus";
}
