#pragma once

// Shakes every gamepad that has motors, in place of whatever it was shaking to. The strength goes from 0 to 1.
void Rumble(float strength, float seconds);
