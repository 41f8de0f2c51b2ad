#pragma once

#include "baker/Recipe.h"

// What a job read and made when it last succeeded.
struct JobRecord
{
    std::uint64_t             code  = 0;
    int                       stage = 0;
    std::vector<BakingSource> sources;
    std::vector<std::string>  made;
    float                     seconds = 1e9f;  // unknown jobs may take long, so they start first
};
