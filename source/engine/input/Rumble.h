#pragma once

// Vibrates all gamepads that have motors. Replaces the last vibration. The strength is 0 to 1.
void Rumble(float strength, float seconds);
