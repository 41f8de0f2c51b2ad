#pragma once

#include "engine/files/Bytes.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

class Baking;

// How one kind of resource is made of what is authored in content/. Define one in a .cpp file of its own below
// source/baker, and the baker knows it:
//
//     void BakePicture(Baking& baking);
//
//     const Recipe s_Pictures({ .files = "Textures/*.png", .bake = &BakePicture });
//     const Recipe s_Bodies({ .names = { "Slim", "Broad" }, .bake = &BakeBody });  // made by code alone
//
// A file that fits several patterns belongs to the longest: "Data/Teams.json" takes its file from "Data/*.json".
// Every file and every name is a job of its own. Jobs run at the same time on all cores, so they share nothing that
// changes. A job runs again only when a file that it read has changed, or the recipe's code: its .cpp file, or all of its
// folder if it has one below source/baker, and the headers that are included there, with the .cpp files beside them.
class Recipe
{
public:
    struct Plan
    {
        std::string                         files;  // within content/; * stands for any text, also for folders
        std::vector<std::string>            names;
        int                                 stage = 0;  // a later stage may read what earlier ones made
        std::function<void(Baking& baking)> bake;
    };

    explicit Recipe(Plan plan, std::source_location place = std::source_location::current());
    Recipe(const Recipe&)            = delete;
    Recipe& operator=(const Recipe&) = delete;

    static const std::vector<const Recipe*>& GetAll();

    const Plan&        GetPlan() const { return m_Plan; }
    const std::string& GetCodeFile() const { return m_CodeFile; }  // from source/: "baker/Pictures.cpp"

private:
    Plan        m_Plan;
    std::string m_CodeFile;
};

// What a job depended on.
struct BakingSource
{
    enum class Kind {
        File,     // of content/
        Pattern,  // which files of content/ fit it
        Made,     // a resource
        MadePattern,
        Types,  // all that REFLECT describes
    };

    Kind          kind = Kind::File;
    std::string   path;
    std::uint64_t hash = 0;
};

// One job: what it bakes, reads, makes and finds wrong.
class Baking
{
public:
    // The file, as a path within content/, or the name that the recipe gave.
    const std::string& GetSubject() const { return m_Subject; }
    // Without folders and ending: "Lords" of "Grounds/Lords.json".
    std::string        GetName() const { return std::filesystem::path(m_Subject).stem().string(); }

    // A file of content/. Missing: an error in the build, and nothing to read.
    Bytes       Read(std::string_view path);
    std::string ReadText(std::string_view path);
    Bytes       Read() { return Read(m_Subject); }
    std::string ReadText() { return ReadText(m_Subject); }

    // Files of content/ that fit a pattern, sorted. The job runs again when their list changes.
    std::vector<std::string> Find(std::string_view pattern);

    // The same for resources that earlier stages made.
    Bytes                    ReadMade(std::string_view resource);
    std::vector<std::string> FindMade(std::string_view pattern);

    // The job runs again when a reflected class, record or enumeration has changed.
    void DependOnTypes();

    // A resource by the path under which the game loads it, with its ending: "Textures/Pitch.png".
    void Write(std::string_view resource, BytesView bytes);
    void Write(std::string_view resource, std::string_view text);

    // What is wrong, and how to mend it. The build fails in the end, but everything else is still baked.
    void Fail(std::string_view problemAndRemedy) { Fail(m_Subject, 0, problemAndRemedy); }
    void Fail(int line, std::string_view problemAndRemedy) { Fail(m_Subject, line, problemAndRemedy); }
    void Fail(std::string_view file, int line, std::string_view problemAndRemedy);

private:
    friend class Baker;

    struct Folders
    {
        std::filesystem::path content;
        std::filesystem::path resources;
    };

    Baking(const Folders& folders, std::string subject)
        : m_Folders(folders)
        , m_Subject(std::move(subject))
    {}

    static const std::filesystem::path& GetFolder(const Folders& folders, BakingSource::Kind kind);
    static std::uint64_t                GetHash(const Folders& folders, const BakingSource& source);

    Bytes                    ReadSource(BakingSource::Kind kind, std::string_view path);
    std::vector<std::string> FindSources(BakingSource::Kind kind, std::string_view pattern);

    const Folders&               m_Folders;
    std::string                  m_Subject;
    std::vector<BakingSource>    m_Sources;
    std::map<std::string, Bytes> m_Made;
    std::vector<std::string>     m_Problems;
};

// Whether a path fits a pattern as recipes have it.
bool GetFits(const std::string& file, std::string_view pattern);
