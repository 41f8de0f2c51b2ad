#include "online/cloud/CloudRecords.h"

#include "engine/reflection/Reflect.h"

REFLECT(CloudCounter)
{
    FIELD(version);
    FIELD(deleted);
}
REFLECT(CloudCounters)
{
    FIELD(revision);
    FIELD(documents);
}
REFLECT(CloudDocument)
{
    FIELD(version);
    FIELD(bytes);
}
REFLECT(CloudDocuments)
{
    FIELD(revision);
    FIELD(documents);
}
REFLECT(WantedDocuments)
{
    FIELD(names);
    FIELD(code);
}
REFLECT(SentDocument)
{
    FIELD(name);
    FIELD(version);
    FIELD(bytes);
}
REFLECT(CloudBatch)
{
    FIELD(revision);
    FIELD(documents);
}
REFLECT(ArchiveUpload)
{
    FIELD(bytes);
}
