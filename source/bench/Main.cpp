/*
 * Runs the registered benchmarks and prints them as a table in which two successive runs of the
 * same name share one row. The library hands finished runs to ReportRuns, which either starts a
 * row or completes the pending one with the ratio of the two times. A row is therefore held back
 * until the next run, or the end, shows whether a second size follows.
 */
#include <benchmark/benchmark.h>
#include <fmt/format.h>

namespace
{
using Run = benchmark::BenchmarkReporter::Run;

std::string GetSubject(const Run& run)
{
    return run.run_name.args.empty() ? run.run_name.function_name : run.run_name.args + " " + run.run_name.function_name;
}

// The library sums the seconds of all iterations: 0.5 s over 100 of them become "5.000 ms".
std::string GetMilliseconds(const Run& run, double accumulatedSeconds)
{
    return fmt::format("{:.3f} ms", accumulatedSeconds / static_cast<double>(run.iterations) * 1000);
}

std::string GetCost(const Run& run)
{
    const auto megabytes = run.counters.find("megabytes");
    return megabytes != run.counters.end() ? fmt::format("{:.0f} MB", megabytes->second.value)
                                           : GetMilliseconds(run, run.real_accumulated_time);
}

// Prints one row for each benchmark: its time, its limit, the time of all cores if it uses several, and how much longer it
// takes for twice as many things, if it measures that.
class Table : public benchmark::BenchmarkReporter
{
public:
    bool ReportContext(const Context&) override
    {
        fmt::print("{:<58}{:>12}{:>12}{:>15}{:>16}\n", "", "takes", "may take", "all cores", "twice as many");
        return true;
    }

    void ReportRuns(const std::vector<Run>& runs) override
    {
        // The second run is divided by the first: 0.004 s after 0.002 s gives "2.0 times". EndRow
        // then clears m_Subject, so a third run of that name would begin a new row.
        for (const Run& run : runs)
            if (!m_Subject.empty() && run.run_name.function_name == m_Subject)
                EndRow(
                    fmt::format("{:.1f} times", run.real_accumulated_time / static_cast<double>(run.iterations) / m_Seconds));
            else
                BeginRow(run);
    }

    void Finalize() override { EndRow(""); }

private:
    void BeginRow(const Run& run)
    {
        // Prints a pending row that got no second run. This must precede the assignments below,
        // because EndRow clears m_Subject.
        EndRow("");
        m_Subject = run.run_name.function_name;
        m_Seconds = run.real_accumulated_time / static_cast<double>(run.iterations);
        if (run.error_occurred)
            m_Row = fmt::format("{:<58}{}", GetSubject(run), run.error_message);
        else
            m_Row = fmt::format("{:<58}{:>12}{:>12}{:>15}", GetSubject(run), GetCost(run), run.report_label,
                                run.run_name.time_type.starts_with("process") ? GetMilliseconds(run, run.cpu_accumulated_time)
                                                                              : "");
    }

    // Rows are printed whole, because the game logs between the measurements.
    void EndRow(std::string_view growth)
    {
        if (!m_Row.empty())
            fmt::print("{}{:>16}\n", m_Row, growth);
        std::fflush(stdout);
        m_Row.clear();
        m_Subject.clear();
    }

    std::string m_Row;
    std::string m_Subject;
    double      m_Seconds = 0;
};
}

int main(int count, char** arguments)
{
    benchmark::SetDefaultTimeUnit(benchmark::kMillisecond);
    // Removes the flags it knows, so whatever is left afterwards counts as unrecognized.
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments))
        return 1;
    Table table;
    benchmark::RunSpecifiedBenchmarks(&table);
    return 0;
}
