#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct MixerGroup
{
    std::string name;
    std::string parent;  // must be earlier in the list; empty for the first
    float       volume = 1;
};

// Volumes for some groups; the others have their defaults.
struct MixerSnapshot
{
    std::string                  name;
    std::map<std::string, float> volumes;
};

// The content of content/Sounds/Mixer.json.
struct MixerData
{
    std::vector<MixerGroup>    groups;
    std::vector<MixerSnapshot> snapshots;
};

// Controls the volume of groups of sounds. A group's volume is multiplied with those of the groups above it.
class Mixer
{
public:
    Mixer() = default;
    explicit Mixer(MixerData data);

    // In real time, so that it also works while the match is paused. False if there is no such snapshot.
    bool Blend(std::string_view snapshot, float seconds = 0.5f);

    // Reduces a group's volume in addition to the snapshots, such as the crowd's while somebody speaks. 1 means no reduction.
    void SetDucking(std::string_view group, float volume);

    // Includes the groups above it. Without a group, or with an unknown one, it is 1.
    float GetVolume(std::string_view group) const;

    void Update(float realSeconds);

private:
    struct Level
    {
        float from    = 1;
        float now     = 1;
        float to      = 1;
        float ducking = 1;
    };

    std::size_t IndexOf(std::string_view group) const;

    MixerData          m_Data;
    std::vector<Level> m_Levels;  // one for each group
    float              m_BlendSeconds   = 0;
    float              m_SecondsOfBlend = 0;
};
