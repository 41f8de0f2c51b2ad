#pragma once

#include "baker/sound/Samples.h"
#include "engine/files/Bytes.h"

// In the format of the game's AudioClip. The same samples always give the same bytes.
Bytes MakeOgg(const Stereo& sound);
Bytes MakeOgg(const Samples& sound);  // one channel

// For speech, which has no frequencies above 12 kHz: half the size.
Bytes MakeSpeechOgg(const Samples& voice);

// For a loop: the game plays it without an audible seam, although encoding changes the ends of files.
Bytes MakeOggLoop(const Stereo& loop);
