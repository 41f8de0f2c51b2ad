#pragma once

// Decides by memory alone how many frames a second the device aims for, and how detailed the players' clothes are.
namespace QualitySettingHandler
{
// OpenGL ES can't tell it. A GPU without memory of its own uses about a quarter of the system's.
int EstimateGraphicsMegabytes();

int GetAutoLevel(int graphicsMegabytes, int systemMegabytes);  // 0 to 3

// Stores this device's level in the preferences, and sets its frame rate.
void Apply();

int CostumeLevel();  // 0 to 3
}
