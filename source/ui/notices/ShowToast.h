#pragma once

#include <string>

// The system's own short messages.
namespace ShowToast
{
// One in three seconds; the others are dropped.
void ShowToastOnUiThread(const std::string& text);
void ToAndroidClipBoard(const std::string& text);
}
