/*
 * Lists the fields by which reflection fills a Release from its JSON resource.
 */
#include "core/settings/Release.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

REFLECT(OtherGame)
{
    FIELD(name);
    FIELD(storePage);
    FIELD(picture);
}

REFLECT(Release)
{
    FIELD(version);
    FIELD(buildNumber);
    FIELD(storePage);
    FIELD(privacyPolicy);
    FIELD(news);
    FIELD(community);
    FIELD(videos);
    FIELD(photos);
    FIELD(supportMailbox);
    FIELD(lessonVideos);
    FIELD(otherGames);
}

// Returned by value, so a caller can change its own copy without affecting others.
Release Release::Load()
{
    Release release;
    ReadJsonResource("Settings/Release.json", release);
    return release;
}
