#pragma once

#include <string_view>
#include <vector>

enum class DebugTags { Default = -1, Init, Localization, AssetBundle, Other, FTUE };

// content/Settings/VyreLog.json
struct VyreLogSettings
{
    bool                   isDebuggingOn = false;
    std::vector<DebugTags> showDebugsOfTags;
};

// Detailed lines for developers, who choose in its settings which subjects they want to see. Lines without a subject are always
// among them.
class VyreLog
{
public:
    static void Init();
    static void Log(std::string_view message, DebugTags tag = DebugTags::Default);

    static inline VyreLogSettings logSettings;
};
