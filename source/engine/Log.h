#pragma once

#include <functional>
#include <string_view>

// Messages for developers: standard error, and the log file once one is open.
// A message should say what failed, with which value, and what happens now.
namespace Log
{
enum class Level { Info, Warning, Error };

void Info(std::string_view message);
void Warning(std::string_view message);
void Error(std::string_view message);

// From now on each line begins with the time (UTC), for programs that run for months.
void ShowTimes();

// Also gets every message, until it is replaced. To fail on errors, see ErrorWatch.h.
using Listener = std::function<void(Level, std::string_view)>;
void SetListener(Listener listener);
}
