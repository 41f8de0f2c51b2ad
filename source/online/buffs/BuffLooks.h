#pragma once

#include "core/defines/KitBagItems.h"

#include <string_view>

std::string_view GetBuffTitle(MultiplayerBuffItemID buff);
std::string_view GetBuffIcon(MultiplayerBuffItemID buff);
