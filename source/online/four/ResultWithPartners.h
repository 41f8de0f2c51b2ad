#pragma once

struct OnlineSummary;

// None: the server hasn't answered, so nobody knows yet what the match has brought.
void ShowResultWithPartners(const OnlineSummary* summary);
