#include "tools/clips/ShownFacts.h"

#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"

REFLECT(ShownFacts)
{
    FIELD(contactSeconds);
    FIELD(contactPlace);
}

ShownFacts ReadClipFacts(const std::string& clip)
{
    ShownFacts facts;
    if (const std::optional<Bytes> bytes = Resources::Get().ReadBytes(clip + ".facts.json")) [[maybe_unused]]
        const TextProblems others = ReadJson(AsText(*bytes), facts);  // ignores the file's other fields
    return facts;
}
