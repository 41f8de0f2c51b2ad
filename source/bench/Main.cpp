#include <benchmark/benchmark.h>
#include <fmt/format.h>

namespace
{
using Run = benchmark::BenchmarkReporter::Run;

std::string GetSubject(const Run& run)
{
    return run.run_name.args.empty() ? run.run_name.function_name : run.run_name.args + " " + run.run_name.function_name;
}

// Whatever unit it asked for.
double GetMilliseconds(const Run& run)
{
    return run.real_accumulated_time / static_cast<double>(run.iterations) * 1000;
}

std::string GetCost(const Run& run)
{
    const auto megabytes = run.counters.find("megabytes");
    return megabytes != run.counters.end() ? fmt::format("{:.0f} MB", megabytes->second.value)
                                           : fmt::format("{:.3f} ms", GetMilliseconds(run));
}

// One row a subject: what it costs, what it may cost, and how many times more twice as many cost. A subject is measured
// with one number of things, and then, if it says so, with twice that number.
class Table : public benchmark::BenchmarkReporter
{
public:
    bool ReportContext(const Context&) override
    {
        fmt::print("{:<48}{:>12}   {:<16}{}\n", "", "takes", "may take", "twice as many");
        return true;
    }

    void ReportRuns(const std::vector<Run>& runs) override
    {
        for (const Run& run : runs)
        {
            const bool isTwice = m_IsRowOpen && run.run_name.function_name == m_Subject;
            if (isTwice)
                fmt::print("{:.1f} times", GetMilliseconds(run) / m_Milliseconds);
            else
                BeginRow(run);
            std::fflush(stdout);
        }
    }

    void Finalize() override { EndRow(); }

private:
    void BeginRow(const Run& run)
    {
        EndRow();
        m_IsRowOpen    = true;
        m_Subject      = run.run_name.function_name;
        m_Milliseconds = GetMilliseconds(run);
        if (run.error_occurred)
            fmt::print("{:<48}{}", GetSubject(run), run.error_message);
        else
            fmt::print("{:<48}{:>12}   {:<16}", GetSubject(run), GetCost(run), run.report_label);
    }

    void EndRow()
    {
        if (m_IsRowOpen)
            fmt::print("\n");
        m_IsRowOpen = false;
    }

    bool        m_IsRowOpen = false;
    std::string m_Subject;
    double      m_Milliseconds = 0;
};
}

int main(int count, char** arguments)
{
    benchmark::SetDefaultTimeUnit(benchmark::kMillisecond);
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments))
        return 1;
    Table table;
    benchmark::RunSpecifiedBenchmarks(&table);
    return 0;
}
