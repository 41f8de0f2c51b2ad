#pragma once

#include <string_view>

class DeliveryInput;

// What the controls say to the bowling player. Either may be empty.
struct BowlingPrompt
{
    std::string_view task;   // "Choose where to pitch it"
    std::string_view value;  // what he has at the moment: "Good length"
};

BowlingPrompt GetBowlingPrompt(const DeliveryInput& input, bool isSpinner);
