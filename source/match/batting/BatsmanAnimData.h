#pragma once

#include <string>
#include <vector>

// Some of the shots' clips. There are seven such lists, "BatsmanAnimData/BatsmanAnimDataNew0" to 6, so that BatsmanController
// can load one a frame.
struct BatsmanAnimData
{
    std::vector<std::string> Clips;  // paths: "Clips/Shots/CoverDrive"
};
