#pragma once

#include <string>

// What is printed on a gamepad's button. The game calls it A, B, X or Y, but some gamepads have shapes instead, and there an X would
// be taken for the cross, which is A. Other names stay.
std::string GetNameOnPad(const std::string& name);
