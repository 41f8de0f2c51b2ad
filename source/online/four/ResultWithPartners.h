#pragma once

struct OnlineSummary;

// Null if the server hasn't answered yet, so the rewards aren't known.
void ShowResultWithPartners(const OnlineSummary* summary);
