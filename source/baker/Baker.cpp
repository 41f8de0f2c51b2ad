/*
 * Turns recipes into jobs, one for each recipe and subject, and works through them stage by stage.
 * A stage keeps the jobs whose record from the last build or the cache still fits, runs the others
 * on several threads, and then deletes outdated files, so that the next stage finds only current
 * ones. Records of what each job read and made link one build to the next. A Baker is good for one
 * Run, which moves its report out.
 */
#include "baker/Baker.h"

#include "baker/BakeCache.h"
#include "baker/CodeHash.h"
#include "baker/Mistakes.h"
#include "baker/Recipe.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"

#include <atomic>
#include <fmt/format.h>
#include <limits>
#include <set>
#include <thread>

namespace
{
using JobRecords = std::map<std::string, JobRecord>;

struct Job
{
    const Recipe* recipe = nullptr;
    std::string   subject;
    std::string   key;
    std::uint64_t code = 0;
    // Empty if the job is new. There are no sources or files to check then, so only the code keeps
    // it from counting as fresh.
    JobRecord     last;
};
}

REFLECT_ENUM(BakingSource::Kind, File, Pattern, Made, MadePattern, Types)

REFLECT(BakingSource)
{
    FIELD(kind);
    FIELD(path);
    FIELD(hash);
}

REFLECT(JobRecord)
{
    FIELD(code);
    FIELD(stage);
    FIELD(sources);
    FIELD(made);
    FIELD(seconds);
}

class Baker
{
public:
    // The content files are listed once, so files added during the build aren't seen. The records
    // lie beside the resources: "out/resources" has "out/resources.json".
    Baker(const BakeFolders& folders, const std::vector<const Recipe*>& recipes)
        : m_Recipes(recipes)
        , m_Folders{ folders.content, folders.resources }
        , m_Files(ListFiles(folders.content, Subfolders::Include))
        , m_RecordsFile(folders.resources.string() + ".json")
        , m_Cache(folders.cache)
        , m_Code(folders.source)
    {}

    BakeReport Run()
    {
        const JobRecords last = ReadRecords();
        // The set is sorted, so stages run from the lowest number to the highest.
        std::set<int>    stages;
        for (const Recipe* recipe : m_Recipes)
            stages.insert(recipe->GetPlan().stage);
        for (const int stage : stages)
            RunStage(stage, last);
        RemoveOld(std::numeric_limits<int>::max(), last);  // of stages without recipes

        // Only baked jobs add to the cache, so otherwise it can't have grown.
        if (m_Report.baked > 0)
            m_Cache.MakeRoom();
        // A new job is either baked or taken from the cache, so the number of records is only
        // needed to notice jobs that have gone.
        if (m_Report.baked > 0 || m_HasNew || m_Records.size() != last.size())
            WriteRecords(m_Records);
        Mistakes::List mistakes = m_Mistakes.Get();
        m_Report.problems       = std::move(mistakes.causes);
        m_Report.following      = mistakes.following;
        return std::move(m_Report);
    }

private:
    void RunStage(int stage, const JobRecords& last)
    {
        std::vector<Job> jobs = FindJobs(stage, last);
        m_Report.jobs += jobs.size();
        // TakeIfFresh also registers the jobs that it accepts; those left in the list must run.
        std::erase_if(jobs, [this](const Job& job) { return TakeIfFresh(job); });
        if (!jobs.empty())
        {
            // If the baker is interrupted now, these resources count as outdated, and are baked again.
            if (m_Report.baked == 0)
                WriteRecords(WithoutJobs(last, jobs));
            m_Report.baked += jobs.size();
            // The slowest go first, so that no long job starts when the others are done. On two
            // threads, jobs of 5, 3 and 2 seconds take 5 seconds this way, but 7 if the longest
            // comes last.
            std::ranges::stable_sort(jobs, std::greater(), [](const Job& job) { return job.last.seconds; });
            RunJobs(jobs);
        }
        RemoveOld(stage, last);
        // The next stage may read files that this one has made or deleted, so these hashes no
        // longer hold.
        m_Hashes.clear();
    }

    JobRecords ReadRecords() const
    {
        JobRecords records;
        // Without records, all jobs count as new, and RemoveOld no longer knows the files of jobs
        // that have gone.
        if (const std::optional<std::string> text = ReadTextFile(m_RecordsFile))
            if (!ReadJson(*text, records).empty())
                records.clear();
        return records;
    }

    void WriteRecords(const JobRecords& records) const
    {
        if (!WriteFile(m_RecordsFile, WriteJson(records)))
            Log::Warning("The next build bakes everything again.");
    }

    static JobRecords WithoutJobs(JobRecords records, const std::vector<Job>& jobs)
    {
        // Only the code is cleared. The list of made files must stay, so that a later build can
        // still delete them.
        for (const Job& job : jobs)
            if (const auto found = records.find(job.key); found != records.end())
                found->second.code = 0;
        return records;
    }

    std::vector<Job> FindJobs(int stage, const JobRecords& last)
    {
        std::vector<Job>           jobs;
        std::map<std::string, int> recipesInFile;
        for (const Recipe* recipe : m_Recipes)
        {
            // Counted before the stage is checked, so that a recipe has the same number in every
            // stage. The number is part of the key: changing the order of recipes in a file makes
            // their old records unfit.
            const int number = ++recipesInFile[recipe->GetCodeFile()];
            if (recipe->GetPlan().stage != stage)
                continue;
            const std::uint64_t code = m_Code.Of(recipe->GetCodeFile());
            for (const std::string& subject : FindSubjects(recipe->GetPlan()))
            {
                const std::string key   = fmt::format("{} {}: {}", recipe->GetCodeFile(), number, subject);
                const auto        found = last.find(key);
                jobs.push_back({ recipe, subject, key, code, found != last.end() ? found->second : JobRecord{} });
            }
        }
        return jobs;
    }

    std::vector<std::string> FindSubjects(const Recipe::Plan& plan) const
    {
        std::vector<std::string> subjects = plan.names;
        // A file goes to the longest pattern that fits. "Sounds/Mixer.json" fits "*.json" with 6
        // characters and its own name with 17, so the recipe for "*.json" leaves it out. Patterns
        // of equal length both get the file.
        for (const std::string& file : m_Files)
            if (GetFits(file, plan.files) && !std::ranges::any_of(m_Recipes, [&](const Recipe* other) {
                    const std::string& pattern = other->GetPlan().files;
                    return pattern.size() > plan.files.size() && GetFits(file, pattern);
                }))
                subjects.push_back(file);
        return subjects;
    }

    bool TakeIfFresh(const Job& job)
    {
        const auto isSame  = [this](const BakingSource& source) { return GetHash(source) == source.hash; };
        const auto isThere = [this](const std::string& made) { return std::filesystem::exists(m_Folders.resources / made); };
        // The code is compared first, since the hashes may need files to be read. A deleted
        // resource is enough to make the job outdated, though the cache may still restore it.
        if (job.last.code == job.code && std::ranges::all_of(job.last.sources, isSame) &&
            std::ranges::all_of(job.last.made, isThere))
            Keep(job, job.last);
        else if (const std::optional<JobRecord> record = m_Cache.Take(job.key, job.code, isSame, m_Folders.resources))
        {
            Keep(job, *record);
            // The records on disk don't have this one yet, so they must be written even if nothing
            // is baked.
            m_HasNew = true;
        }
        else
            return false;
        return true;
    }

    // Cached, because many jobs read the same files.
    std::uint64_t GetHash(const BakingSource& source)
    {
        // The map has no lock. That works because it is only used while fresh jobs are sorted out,
        // before the workers start.
        const auto [place, isNew] = m_Hashes.try_emplace({ source.kind, source.path });
        if (isNew)
            place->second = Baking::GetHash(m_Folders, source);
        return place->second;
    }

    void RunJobs(const std::vector<Job>& jobs)
    {
        // Each thread draws the next index from this counter, so no job runs twice.
        std::atomic<std::size_t> next = 0;
        const auto               work = [&] {
            for (std::size_t i = next++; i < jobs.size(); i = next++)
                RunJob(jobs[i]);
        };
        // Declared after the counter and the function that the threads use, so it is destroyed
        // first, and its destructor waits for them. All jobs are done when RunJobs returns.
        std::vector<std::jthread> workers;
        // This thread works too, so one fewer is started: two for 3 jobs on 8 cores. If the number
        // of cores is unknown, it is 0, and this thread does everything.
        for (std::size_t i = 1; i < std::min<std::size_t>(std::thread::hardware_concurrency(), jobs.size()); ++i)
            workers.emplace_back(work);
        work();
    }

    void RunJob(const Job& job)
    {
        const auto start = std::chrono::steady_clock::now();
        Baking     baking(m_Folders, job.subject);
        // An exception that left a worker would end the whole program, so it becomes a problem of
        // this job alone.
        try
        {
            job.recipe->GetPlan().bake(baking);
        }
        catch (const std::exception& error)
        {
            baking.Fail(fmt::format("the recipe in {} failed: {}", job.recipe->GetCodeFile(), error.what()));
        }

        JobRecord record{ .code = job.code, .stage = job.recipe->GetPlan().stage, .sources = std::move(baking.m_Sources) };
        for (const auto& [path, bytes] : baking.m_Made)
        {
            record.made.push_back(path);
            // After a failed recipe nothing is written, so the last good files aren't overwritten.
            if (baking.m_Problems.empty() && !Write(path, bytes))
                baking.Fail(fmt::format("{} can't be written. Make room or give the right to write there.", path));
        }
        record.seconds = std::chrono::duration<float>(std::chrono::steady_clock::now() - start).count();
        // Copies files, so it stands before the lock and doesn't hold up the other threads.
        if (baking.m_Problems.empty())
            m_Cache.Add(job.key, record, m_Folders.resources);

        // Keep takes no lock itself; the workers must hold this one when they change records,
        // makers and mistakes.
        const std::lock_guard lock(m_Mutex);
        if (baking.m_Problems.empty())
            return Keep(job, record);
        m_Mistakes.Add(job.subject, std::move(baking.m_Problems), std::move(record.sources));
        // The game keeps using the last good result, and the next build tries again.
        record      = job.last;
        record.code = 0;
        // Registers the files of the last good result as made, or RemoveOld would delete them.
        Keep(job, record);
    }

    bool Write(const std::string& path, const Bytes& bytes) const
    {
        const std::filesystem::path file = m_Folders.resources / path;
        // A file with the same content isn't written again and keeps its time.
        return ReadFile(file) == bytes || WriteFile(file, bytes);
    }

    void Keep(const Job& job, const JobRecord& record)
    {
        // The first job to name a path counts as its maker. A second one is reported even if its
        // content is the same.
        for (const std::string& path : record.made)
            if (const auto [place, isNew] = m_Makers.try_emplace(path, job.subject); !isNew)
                m_Mistakes.AddMadeTwice(path, place->second, job.subject);
        m_Records[job.key] = record;
    }

    // Removes outdated results of earlier stages, so that later ones don't find them.
    void RemoveOld(int stage, const JobRecords& last) const
    {
        // Goes by the last records alone, so a file that none of them names is left where it is. A
        // path that has passed to another job stays if that job has already registered it.
        for (const auto& [key, record] : last)
            for (const std::string& path : record.made)
                if (record.stage <= stage && !m_Makers.contains(path))
                {
                    std::error_code ignored;  // already deleted
                    std::filesystem::remove(m_Folders.resources / path, ignored);
                }
    }

    // Only a reference, so the caller's list must live until Run has returned.
    const std::vector<const Recipe*>&                                   m_Recipes;
    const Baking::Folders                                               m_Folders;
    const std::vector<std::string>                                      m_Files;  // of content/
    const std::filesystem::path                                         m_RecordsFile;
    const BakeCache                                                     m_Cache;
    bool                                                                m_HasNew = false;  // some resources came from the cache
    CodeHash                                                            m_Code;
    std::map<std::pair<BakingSource::Kind, std::string>, std::uint64_t> m_Hashes;

    std::mutex                         m_Mutex;
    JobRecords                         m_Records;
    std::map<std::string, std::string> m_Makers;  // by resource: the file or name that makes it
    Mistakes                           m_Mistakes;
    BakeReport                         m_Report;
};

BakeReport Bake(const BakeFolders& folders, const std::vector<const Recipe*>& recipes)
{
    return Baker(folders, recipes).Run();
}
