#pragma once

#include <filesystem>
#include <string_view>

// The file with the events on this device, one line of JSON for each. When it is full a new one begins, and only the last full
// one is kept.
class AnalyticsFile
{
public:
    explicit AnalyticsFile(std::filesystem::path file)
        : m_File(std::move(file))
    {}

    void Append(std::string_view line);
    void Delete() const;

private:
    std::filesystem::path GetFullFile() const { return m_File.string() + ".old"; }

    std::filesystem::path m_File;
    bool                  m_HasFailed = false;  // so that a full disk is reported only once
};
