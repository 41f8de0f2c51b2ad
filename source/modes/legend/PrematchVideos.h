#pragma once

// A video before an innings earns gems, so many times a day.
int  GetPrematchVideosLeft();
void CountPrematchVideo();  // it was watched and paid for
