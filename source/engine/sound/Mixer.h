#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct MixerGroup
{
    std::string name;
    std::string parent;  // stands earlier in the list; empty for the first
    float       volume = 1;
};

// Volumes of some groups; the others have their own.
struct MixerSnapshot
{
    std::string                  name;
    std::map<std::string, float> volumes;
};

// What a designer writes: content/Sounds/Mixer.json.
struct MixerData
{
    std::vector<MixerGroup>    groups;
    std::vector<MixerSnapshot> snapshots;
};

// Turns whole groups of sounds up and down. A group's sounds are as loud as it and all above it let them be.
class Mixer
{
public:
    Mixer() = default;
    explicit Mixer(MixerData data);

    // In the mixer's order.
    std::vector<std::string> FindGroups(std::string_view partOfName) const;
    bool                     GetHasSnapshot(std::string_view name) const;

    // In real time, so that a paused match can grow silent. False if there is no such snapshot.
    bool Blend(std::string_view snapshot, float seconds = 0.5f);

    // Turns a group down on top of whatever the snapshots do: the crowd under a voice. 1 leaves it alone.
    void SetDucking(std::string_view group, float volume);

    // With those above it. An unknown group, and none, is as loud as it gets.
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
