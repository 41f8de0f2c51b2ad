#pragma once

// Classes a device by its memory alone: how many frames a second it should try for.
namespace QualitySettingHandler
{
int GetAutoLevel(int graphicsMegabytes, int systemMegabytes);  // 0 to 3

void Apply();
}
