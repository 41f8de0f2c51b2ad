#pragma once

#include "engine/Math.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

class Baking;

// One line of a .timeline file: "2.5 walk to 1 -4, 3 -6 speed 1.2".
struct Cue
{
    std::string                               file;
    int                                       line = 0;
    std::optional<float>                      at;  // none: "then", which means after the line before
    std::string                               verb;
    std::vector<std::string>                  words;    // without "to", "at", "is" and "in"
    std::vector<float>                        numbers;  // numbers without an option
    std::map<std::string, float, std::less<>> options;  // a word with its number: "speed 1.2"

    int take = 0;  // for a shot: number of "take" lines before it

    // From the last "origin" line before it. Places and bearings are relative to it.
    Vector3 origin           = Zero;
    float   originYawDegrees = 0;

    float       GetOption(std::string_view name, float otherwise) const;
    bool        GetHas(std::string_view word) const;
    std::string GetWord(std::size_t index) const { return index < words.size() ? words[index] : ""; }
    Vector3     GetPlace(Vector3 written) const;

    void Fail(Baking& baking, std::string_view problemAndRemedy) const;
};

// A person or object of the scene, with the indented lines below it.
struct CastEntry
{
    enum class Kind { Person, Prop, Spot };

    Kind             kind = Kind::Person;
    std::string      name;
    Cue              entrance;
    std::vector<Cue> cues;
};

// A parsed .timeline file, including the files that it uses.
struct Screenplay
{
    float                      seconds = 0;
    std::vector<CastEntry>     cast;
    std::vector<Cue>           shots, signals, marks;
    std::map<std::string, Cue> acts;
    std::set<std::string>      roles, batsmen, signalNames, waitNames;
    std::vector<Vector3>       obstacles;

    const CastEntry*   Find(std::string_view name) const;
    std::vector<float> GetWaits() const;  // the times at which the scene may wait for the player
};

// Reads the job's own file. Mistakes are reported with their lines, and make the bake fail.
Screenplay ReadScreenplay(Baking& baking);
