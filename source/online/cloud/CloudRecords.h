#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

// What the game and the server's cloud saves send each other.
struct CloudCounter
{
    std::uint64_t version = 0;
    bool          deleted = false;
};

struct CloudCounters
{
    std::int64_t                        revision = -1;
    std::map<std::string, CloudCounter> documents;
};

struct CloudDocument
{
    std::uint64_t version = 0;
    std::string   bytes;  // Base64
};

struct CloudDocuments
{
    std::int64_t                         revision = -1;
    std::map<std::string, CloudDocument> documents;
};

struct WantedDocuments
{
    std::vector<std::string> names;
    std::string              code;  // of an account to which the player hasn't signed in yet
};

struct SentDocument
{
    std::string                name;
    std::uint64_t              version = 0;
    std::optional<std::string> bytes;  // none deletes the document
};

struct CloudBatch
{
    std::int64_t              revision = 0;
    std::vector<SentDocument> documents;
};

struct ArchiveUpload
{
    std::string bytes;  // Base64
};
