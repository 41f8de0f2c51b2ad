#pragma once

#include "core/defines/MatchDefines.h"

struct OnlineSummary;

bool GetHasPartners(Defines::MatchType match);  // co-op, or two against two

// None: the server hasn't answered, so nobody knows yet what the match has brought.
void ShowResultWithPartners(const OnlineSummary* summary);
