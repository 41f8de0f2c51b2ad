#include "core/defines/RankedTypes.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(RankedCardType, None, Hero, Platinum, Gold, Silver, Bronze, Legends, Masters, Indian, Pakistan, Australian,
             WestIndies, English, Bangladesh, SouthAfrica, NewZealand, Pro, Starter)
REFLECT_ENUM(MultiplayerCurrencyType, Both, None, MP, MC)
REFLECT_ENUM(MPPlayerRank, Gully, Beginner3, Beginner2, Beginner1, Amateur3, Amateur2, Amateur1, Veteran3, Veteran2, Veteran1,
             Advanced3, Advanced2, Advanced1, Pro3, Pro2, Pro1)
