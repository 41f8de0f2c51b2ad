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

// Makes one kind of resource from files in content/. Define it in a .cpp file below source/baker, and the baker finds it:
//
//     void BakePicture(Baking& baking);
//
//     const Recipe s_Pictures({ .files = "Textures/*.png", .bake = &BakePicture });
//     const Recipe s_Bodies({ .names = { "Slim", "Broad" }, .bake = &BakeBody });  // made by code alone
//
// If several patterns fit a file, the longest one counts: "Data/Teams.json" is not a job of "Data/*.json".
// Each file and each name is a job. Jobs run in parallel, so they must not share anything that changes. A job runs again only
// if a file that it has read has changed, or the recipe's code: its .cpp file, or its whole folder if it has one below
// source/baker, and the headers that are included there, with the .cpp files beside them.
class Recipe
{
public:
    struct Plan
    {
        std::string                         files;  // within content/; * stands for any text, including folders
        std::vector<std::string>            names;
        int                                 stage = 0;  // can read the results of lower stages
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

// Something that a job depended on.
struct BakingSource
{
    enum class Kind {
        File,     // of content/
        Pattern,  // the list of content/'s files that fit it
        Made,     // a resource from an earlier stage
        MadePattern,
        Types,  // all types described by REFLECT
    };

    Kind          kind = Kind::File;
    std::string   path;
    std::uint64_t hash = 0;
};

// How ReadJson begins its problem if nothing can be read.
inline constexpr std::string_view NoJson = "this is no JSON";

// A mistake that a job has found.
struct BakingProblem
{
    std::string file;
    int         line = 0;
    std::string text;
    std::string lost;  // the file of which nothing could be read
};

// A running job: it reads sources, writes resources and reports mistakes.
class Baking
{
public:
    // The job's file, as a path within content/, or its name from the recipe.
    const std::string& GetSubject() const { return m_Subject; }
    // Without folders and extension: "Lords" for "Grounds/Lords.json".
    std::string        GetName() const { return std::filesystem::path(m_Subject).stem().string(); }

    // Reads a file of content/. If it is missing, that is reported as a mistake, and the result is empty.
    Bytes       Read(std::string_view path);
    std::string ReadText(std::string_view path);
    Bytes       Read() { return Read(m_Subject); }
    std::string ReadText() { return ReadText(m_Subject); }

    // Files of content/ that fit the pattern, sorted. If their list changes, the job runs again.
    std::vector<std::string> Find(std::string_view pattern);

    // The same for resources from earlier stages.
    Bytes                    ReadMade(std::string_view resource);
    std::vector<std::string> FindMade(std::string_view pattern);

    // Call it if the job uses reflection: it runs again when a reflected type changes.
    void DependOnTypes();

    // Writes a resource. Its path is the one that the game loads, with extension: "Textures/Pitch.png".
    void Write(std::string_view resource, BytesView bytes);
    void Write(std::string_view resource, std::string_view text);

    // Reports a mistake, and how to correct it. The build then fails at the end, after everything else was baked.
    void Fail(std::string_view problemAndRemedy) { Fail(m_Subject, 0, problemAndRemedy); }
    void Fail(int line, std::string_view problemAndRemedy) { Fail(m_Subject, line, problemAndRemedy); }
    void Fail(std::string_view file, int line, std::string_view problemAndRemedy);

    bool GetHasFailed() const { return !m_Problems.empty(); }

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
    std::vector<BakingProblem>   m_Problems;
};

// Whether a path fits a recipe's pattern.
bool GetFits(const std::string& file, std::string_view pattern);
