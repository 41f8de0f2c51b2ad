/*
 * Computes how loud each group of sounds is. The levels run parallel to the groups of the data, so
 * one index serves both. Blend sets the two ends of a fade, Update moves the levels along it, and
 * GetVolume multiplies them on the way up through the parents.
 */
#include "engine/sound/Mixer.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"

REFLECT(MixerGroup)
{
    FIELD(name);
    FIELD(parent);
    FIELD(volume);
}

REFLECT(MixerSnapshot)
{
    FIELD(name);
    FIELD(volumes);
}

REFLECT(MixerData)
{
    FIELD(groups);
    FIELD(snapshots);
}

Mixer::Mixer(MixerData data)
    : m_Data(std::move(data))
{
    for (const MixerGroup& group : m_Data.groups)
    {
        m_Levels.push_back({ group.volume, group.volume, group.volume });
        // The group's own level was just added, so size() - 1 is its index, and its parent's must
        // be smaller. An unknown parent gets the number of all groups and fails the same test.
        if (!group.parent.empty() && IndexOf(group.parent) >= m_Levels.size() - 1)
            Log::Error("The mixer's group " + group.name + " stands before its parent " + group.parent +
                       " or has none of that name. It stands alone.");
    }
}

std::size_t Mixer::IndexOf(std::string_view group) const
{
    const auto found = std::find_if(m_Data.groups.begin(), m_Data.groups.end(),
                                    [group](const MixerGroup& candidate) { return candidate.name == group; });
    return static_cast<std::size_t>(found - m_Data.groups.begin());
}

bool Mixer::Blend(std::string_view name, float seconds)
{
    for (const MixerSnapshot& snapshot : m_Data.snapshots)
        if (snapshot.name == name)
        {
            for (std::size_t i = 0; i < m_Levels.size(); ++i)
            {
                const auto volume = snapshot.volumes.find(m_Data.groups[i].name);
                // Starts at the volume of this moment, so interrupting another blend makes no
                // jump.
                m_Levels[i].from  = m_Levels[i].now;
                m_Levels[i].to    = volume == snapshot.volumes.end() ? m_Data.groups[i].volume : volume->second;
            }
            m_BlendSeconds   = seconds;
            m_SecondsOfBlend = 0;
            // Applies a blend of 0 seconds at once.
            Update(0);
            return true;
        }
    return false;
}

void Mixer::SetDucking(std::string_view group, float volume)
{
    if (const std::size_t index = IndexOf(group); index < m_Levels.size())
        m_Levels[index].ducking = volume;
}

float Mixer::GetVolume(std::string_view name) const
{
    // Parents are earlier in the list, so this always ends.
    float       volume = 1;
    std::size_t below  = m_Levels.size();
    // A missing parent has the number of groups as its index, which ends the loop.
    for (std::size_t i = IndexOf(name); i < below; i = IndexOf(m_Data.groups[i].parent))
    {
        volume *= m_Levels[i].now * m_Levels[i].ducking;
        below = i;
    }
    return volume;
}

void Mixer::Update(float realSeconds)
{
    m_SecondsOfBlend += realSeconds;
    // A blend of 0 seconds takes the second branch, so nothing is divided by 0.
    const float part = m_SecondsOfBlend < m_BlendSeconds ? m_SecondsOfBlend / m_BlendSeconds : 1;
    for (Level& level : m_Levels)
        level.now = level.from + (level.to - level.from) * part;
}
