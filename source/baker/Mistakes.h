#pragma once

#include "baker/Recipe.h"

#include <set>

// What a bake reports. One mistake can make others look wrong: a table that can't be read seems to have no rows, and a broken part
// breaks every scene that uses it. Authors see the causes; the others are only counted.
class Mistakes
{
public:
    void Add(std::string subject, std::vector<BakingProblem> problems, std::vector<BakingSource> sources);
    void AddMadeTwice(const std::string& resource, const std::string& first, const std::string& second);

    struct List
    {
        std::vector<std::string> causes;  // "content/Data/PitchData.json:12: error: ..."
        std::size_t              following = 0;
    };
    List Get();

private:
    struct Failure
    {
        std::string                subject;
        std::vector<BakingProblem> problems;
        std::vector<BakingSource>  sources;

        bool GetReads(const std::set<std::string>& files) const;  // other files than its subject
    };

    std::vector<Failure>                                       m_Failures;
    std::map<std::pair<std::string, std::string>, std::string> m_MadeTwice;  // by the files: the first resource
};
