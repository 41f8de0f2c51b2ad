#pragma once

#include "data/tables/TipData.h"

#include <vector>

std::vector<TipData> LoadTips(bool isMultiplayer);  // reads the table each time

// A random one; "LOADING..." if there are none.
std::string ChooseTip(const std::vector<TipData>& tips);
