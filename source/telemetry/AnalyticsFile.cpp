/*
 * Appends lines to the events file and moves it aside when it has grown too large; all file errors
 * go into error codes, so none of those calls throws.
 */
#include "telemetry/AnalyticsFile.h"

#include "engine/Log.h"

#include <fstream>

namespace
{
constexpr std::uintmax_t LargestBytes = 4 << 20;
}

void AnalyticsFile::Append(std::string_view line)
{
    std::error_code error;
    std::filesystem::create_directories(m_File.parent_path(), error);
    const std::uintmax_t size = std::filesystem::file_size(m_File, error);
    // Without a file, file_size fails and nothing is moved.
    if (!error && size > LargestBytes)
        std::filesystem::rename(m_File, GetFullFile(), error);

    // If somebody has put a pipe in its place, opening it would wait forever.
    std::ofstream file;
    if (!std::filesystem::is_fifo(m_File, error))
        file.open(m_File, std::ios::app);
    // Writing to a stream that was never opened fails too, so the test below also covers the pipe.
    file << line << '\n' << std::flush;
    if (!file && !std::exchange(m_HasFailed, true))
        Log::Warning("Events are not noted: can't write " + m_File.string() + ".");
}

void AnalyticsFile::Delete() const
{
    std::error_code error;
    for (const std::filesystem::path& file : { m_File, GetFullFile() })
        if (std::filesystem::remove(file, error); error)
            Log::Warning("Can't delete " + file.string() + ": " + error.message() + ". It keeps earlier events.");
}
