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
    std::optional<float>                      at;  // none: "then", when the line before it is done
    std::string                               verb;
    std::vector<std::string>                  words;    // without "to", "at", "is" and "in"
    std::vector<float>                        numbers;  // that belong to no option
    std::map<std::string, float, std::less<>> options;  // a word with its number: "speed 1.2"

    int take = 0;  // of a shot: how many "take" lines stand before it

    // Of the last "origin" line before it: its places and bearings are relative to that.
    Vector3 origin           = Zero;
    float   originYawDegrees = 0;

    float       GetOption(std::string_view name, float otherwise) const;
    bool        GetHas(std::string_view word) const;
    std::string GetWord(std::size_t index) const { return index < words.size() ? words[index] : ""; }
    Vector3     GetPlace(Vector3 written) const;

    void Fail(Baking& baking, std::string_view problemAndRemedy) const;
};

// Somebody or something in the scene, with the indented lines below.
struct CastEntry
{
    enum class Kind { Person, Prop, Spot };

    Kind             kind = Kind::Person;
    std::string      name;
    Cue              entrance;
    std::vector<Cue> cues;
};

// A .timeline file with all that it uses, read but not yet understood.
struct Screenplay
{
    float                      seconds = 0;
    std::vector<CastEntry>     cast;
    std::vector<Cue>           shots, signals, marks;
    std::map<std::string, Cue> acts;
    std::set<std::string>      roles, batsmen, signalNames;
    std::vector<Vector3>       obstacles;

    const CastEntry* Find(std::string_view name) const;
};

// The job's own file. What is wrong in it fails the bake with its line.
Screenplay ReadScreenplay(Baking& baking);
