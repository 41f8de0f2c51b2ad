#include "core/defines/RankedTypes.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(RankedCardType, None, Hero, Platinum, Gold, Silver, Bronze, Legends, Masters, Indian, Pakistan, Australian,
             WestIndies, English, Bangladesh, SouthAfrica, NewZealand, Pro, Starter)
REFLECT_ENUM(MultiplayerCurrencyType, Both, None, MP, MC)
