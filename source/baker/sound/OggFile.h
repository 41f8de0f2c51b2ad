#pragma once

#include "baker/sound/Samples.h"
#include "engine/files/Bytes.h"

// As the game's AudioClip reads it. The same samples always give the same bytes.
Bytes MakeOgg(const Stereo& sound);
Bytes MakeOgg(const Samples& sound);  // one channel

// For speech, which has nothing above 12 kHz: half as big.
Bytes MakeSpeechOgg(const Samples& voice);

// For a sound whose end fits its beginning: the game then finds no seam, though packing changes the ends of every file.
Bytes MakeOggLoop(const Stereo& loop);
