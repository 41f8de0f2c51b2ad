#pragma once

#include <string_view>

class DeliveryInput;

// What the controls tell the bowling player. Either text may be empty.
struct BowlingPrompt
{
    std::string_view task;   // "Choose where to pitch it"
    std::string_view value;  // the current value: "Good length"
};

BowlingPrompt GetBowlingPrompt(const DeliveryInput& input, bool isSpinner);
