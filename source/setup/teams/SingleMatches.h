#pragma once

#include <functional>

struct SetUpFeatures;

// Asks whether the saved match of the current mode is resumed, and shows its score. RESUME loads it; NEW deletes it and then
// calls `onNew`; CANCEL leaves it as it is.
void OfferSavedMatch(std::function<void()> onNew, std::function<void()> onCancel = {});

// For the current kind of single match.
SetUpFeatures GetSingleMatchFeatures();
