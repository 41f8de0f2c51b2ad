#include "core/logging/VyreLog.h"

#include "engine/Log.h"

#include <gtest/gtest.h>

TEST(VyreLog, WritesTheSubjectsThatADeveloperWantsToSee)
{
    struct Case
    {
        VyreLogSettings settings;
        std::string     lines;
    };
    for (const Case& c : { Case{ {}, "" },
                           { { .isDebuggingOn = true }, "request " },
                           { { .isDebuggingOn = true, .showDebugsOfTags = { DebugTags::AssetBundle } }, "request download " },
                           { { .showDebugsOfTags = { DebugTags::AssetBundle } }, "" } })
    {
        std::string lines;
        Log::SetListener([&](Log::Level, std::string_view line) { (lines += line) += ' '; });
        VyreLog::logSettings = c.settings;
        VyreLog::Log("request");
        VyreLog::Log("device", DebugTags::Init);
        VyreLog::Log("download", DebugTags::AssetBundle);
        EXPECT_EQ(lines, c.lines);
    }
    VyreLog::logSettings = {};
    Log::SetListener({});
}
