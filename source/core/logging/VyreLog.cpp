/*
 * Filters developers' messages by settings that Init reads from a file. Before Init, debugging is
 * off, so nothing is logged.
 */
#include "core/logging/VyreLog.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

REFLECT_ENUM(DebugTags, Default, Init, Localization, AssetBundle, Other, FTUE)
REFLECT(VyreLogSettings)
{
    FIELD(isDebuggingOn);
    FIELD(showDebugsOfTags);
}

void VyreLog::Init()
{
    // Clears the settings first, so that nothing from an earlier Init survives.
    logSettings = {};
    ReadJsonResource("Settings/VyreLog.json", logSettings);
}

void VyreLog::Log(std::string_view message, DebugTags tag)
{
    // The default tag needs no entry in the list, but isDebuggingOn must still be set.
    const bool isWanted = tag == DebugTags::Default || std::ranges::count(logSettings.showDebugsOfTags, tag) > 0;
    if (logSettings.isDebuggingOn && isWanted)
        ::Log::Info(message);
}
