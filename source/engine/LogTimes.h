#pragma once

namespace Log
{
// From now on each line begins with the time (UTC), for programs that run for months.
void ShowTimes();
}
