#include "baker/Mistakes.h"

#include "engine/reflection/AddedNames.h"

#include <fmt/format.h>

namespace
{
std::string ToLine(const BakingProblem& problem)
{
    // Editors can open places in this format.
    const std::string place = problem.line > 0 ? fmt::format("{}:{}", problem.file, problem.line) : problem.file;
    return fmt::format("content/{}: error: {}", place, problem.text);
}
}

void Mistakes::Add(std::string subject, std::vector<BakingProblem> problems, std::vector<BakingSource> sources)
{
    m_Failures.push_back({ std::move(subject), std::move(problems), std::move(sources) });
}

void Mistakes::AddMadeTwice(const std::string& resource, const std::string& first, const std::string& second)
{
    m_MadeTwice.try_emplace({ first, second }, resource);
}

bool Mistakes::Failure::GetReads(const std::set<std::string>& files) const
{
    return std::ranges::any_of(sources, [&](const BakingSource& source) {
        const bool isFile = source.kind == BakingSource::Kind::File || source.kind == BakingSource::Kind::Made;
        return isFile && source.path != subject && files.contains(source.path);
    });
}

Mistakes::List Mistakes::Get()
{
    std::ranges::stable_sort(m_Failures, {}, &Failure::subject);  // jobs end in any order

    // Names are added before any job runs. Without them, all that uses them looks wrong.
    std::set<std::string> following;
    if (std::ranges::count(m_Failures, AddedNamesFile, &Failure::subject) > 0)
    {
        std::erase_if(m_Failures, [&following](const Failure& failure) {
            if (failure.subject != AddedNamesFile)
                for (const BakingProblem& problem : failure.problems)
                    following.insert(ToLine(problem));
            return failure.subject != AddedNamesFile;
        });
        m_MadeTwice.clear();
    }

    // A check has a name instead of a file. It reports the mistakes of others, while a file's job reports what it can't use.
    const auto getIsFile = [](const Failure& failure) { return std::filesystem::path(failure.subject).has_extension(); };

    std::set<std::string> lost, wrong;  // files that nobody can read, and others with mistakes
    for (const Failure& failure : m_Failures)
        for (const BakingProblem& problem : failure.problems)
            if (!problem.lost.empty())
                lost.insert(problem.lost);
    for (const Failure& failure : m_Failures)
        for (const BakingProblem& problem : failure.problems)
            if (!failure.GetReads(lost) && (!getIsFile(failure) || problem.file == failure.subject))
                wrong.insert(problem.file);

    // What a file's own job can't read keeps its default, and checks then compare that.
    std::set<std::pair<std::string, int>> unread;
    for (const Failure& failure : m_Failures)
        for (const BakingProblem& problem : failure.problems)
            if (problem.file == failure.subject && problem.line > 0)
                unread.emplace(problem.file, problem.line);

    std::vector<std::string> causes;
    for (const Failure& failure : m_Failures)
    {
        const bool isFollowing =
            failure.GetReads(lost) || lost.contains(failure.subject) || (getIsFile(failure) && failure.GetReads(wrong));
        for (const BakingProblem& problem : failure.problems)
            if (problem.lost.empty() &&
                (isFollowing || (!getIsFile(failure) && unread.contains({ problem.file, problem.line }))))
                following.insert(ToLine(problem));
            else if (problem.lost.empty())
                causes.push_back(ToLine(problem));
    }
    for (const std::string& line : causes)
        following.erase(line);

    // A table that breaks off within a row leaves names that are incomplete, and no file has those.
    std::set<std::string> missing, broken;
    for (const Failure& failure : m_Failures)
        for (const BakingProblem& problem : failure.problems)
            if (!problem.lost.empty())
                (problem.lost == problem.file ? broken : missing).insert(problem.lost);
    for (const std::string& file : missing)
        broken.erase(file);

    for (const Failure& failure : m_Failures)
        for (const BakingProblem& problem : failure.problems)
        {
            if (missing.contains(problem.lost) && failure.GetReads(broken))
            {
                following.insert(ToLine(problem));
                continue;
            }
            const auto names = [&problem](const std::string& line) { return line.find(problem.lost) != std::string::npos; };
            if (!problem.lost.empty() && std::ranges::none_of(causes, names))
                causes.push_back(ToLine(problem));
        }
    for (const auto& [files, resource] : m_MadeTwice)
        if (const auto& [first, second] = files; !wrong.contains(first) && !wrong.contains(second))
            causes.push_back(ToLine({ second, 0,
                                      fmt::format("it makes {}, which {} makes, too. Give it a name of its own.", resource,
                                                  first == second ? "another recipe" : first) }));

    // Several jobs may find the same mistake.
    std::set<std::string> told;
    std::erase_if(causes, [&told](const std::string& line) { return !told.insert(line).second; });
    if (causes.empty())
        return { { following.begin(), following.end() } };
    return { std::move(causes), following.size() };
}
