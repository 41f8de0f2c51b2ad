#pragma once

#include <string>
#include <vector>

struct OtherGame
{
    std::string name;
    std::string storePage;
    std::string picture;  // the address of its icon
};

// The version of this build and the game's web addresses: content/Settings/Release.json. An empty address has no button.
struct Release
{
    std::string version;
    float       buildNumber = 0;  // compared with the lowest one that the server still allows
    std::string storePage;
    std::string privacyPolicy;
    std::string news;
    std::string community;
    std::string videos;
    std::string photos;
    std::string supportMailbox;

    // Match set-up, batting, bowling and levelling up, in English and then in Hindi
    std::vector<std::string> lessonVideos;

    std::vector<OtherGame> otherGames;  // of this studio

    static Release Load();
};
