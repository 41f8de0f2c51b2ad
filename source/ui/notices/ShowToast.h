#pragma once

#include <string>

// The system's own short messages.
namespace ShowToast
{
// Shows one message in three seconds at most; others are dropped.
void ShowToastOnUiThread(const std::string& text);
void ToAndroidClipBoard(const std::string& text);
}
