#pragma once

#include "online/cloud/ProgressIndicator.h"

struct CloudDocument;
struct DocumentOptions;

// The progress of a player who has signed out, while others use this device.
struct SetAsideProgress
{
    UserProgressIndicatorData          counters;
    std::map<std::string, std::string> documents;  // Base64
    // What he has played since on another progress, while he hadn't chosen between both. Otherwise empty.
    std::map<std::string, std::string> unchosen;
    // He has signed out, and his account has all of it: nobody loses anything if it is replaced here.
    bool                               isInCloud = false;

    // What he will have of it when he comes back: he may have played on another device since.
    std::string FindLatest(const std::string& document, const CloudDocument& inCloud) const;
};

DocumentOptions GetSetAsideFile();  // of the player who is signed in now
