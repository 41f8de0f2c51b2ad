#pragma once

#include <filesystem>
#include <string_view>

// Where events are noted: a file on this device, one line of JSON for each. A full one makes room for a new one, and the
// one before that is forgotten.
class AnalyticsFile
{
public:
    explicit AnalyticsFile(std::filesystem::path file)
        : m_File(std::move(file))
    {}

    void Append(std::string_view line);

private:
    std::filesystem::path m_File;
    bool                  m_HasFailed = false;  // a full disk is reported once
};
