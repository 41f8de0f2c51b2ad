#pragma once

// Before an innings the player can earn gems for a video, so many times a day.
int  GetPrematchVideosLeft();
void CountPrematchVideo();  // the gems were paid
