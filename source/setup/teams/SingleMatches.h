#pragma once

#include <functional>

struct SetUpFeatures;

// Asks whether the saved match of the current mode is resumed, and shows its score. RESUME loads it, and NEW calls
// `onNew`: the saved match is only deleted when another begins, so that the player may still change his mind.
void OfferSavedMatch(std::function<void()> onNew, std::function<void()> onCancel = {});

// For the current kind of single match.
SetUpFeatures GetSingleMatchFeatures();
