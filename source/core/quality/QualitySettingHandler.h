#pragma once

// Classes a device by its memory alone: how many frames a second it should try for, and how large its costumes are.
namespace QualitySettingHandler
{
int GetAutoLevel(int graphicsMegabytes, int systemMegabytes);  // 0 to 3

// Keeps this device's level in the preferences, and sets the frame rate by it.
void Apply();

int CostumeLevel();  // 0 to 3
}
